/** What other features build on that ask who came, and who works with whom. */
export { seesDays } from './model'
export { getSubTeams, type SubTeam } from './subTeams'
