/** What other features build on that ask who came, and who works with whom. */
export { seesDays } from './model/leaders'
export { useClerksDetail } from './parts/useClerksDetail'
export { getSubTeams, type SubTeam } from './subTeams'
