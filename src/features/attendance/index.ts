/** Used by other features with lists of people. */
export { seesDays } from './model/leaders'
export { useClerksDetail } from './parts/useClerksDetail'
export { getSubTeams, type SubTeam } from './subTeams'
