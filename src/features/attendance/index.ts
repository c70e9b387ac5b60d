/** Used by other features that list people. */
export { seesDays } from './model'
export { useClerksDetail } from './parts/useClerksDetail'
export { getSubTeams, type SubTeam } from './subTeams'
