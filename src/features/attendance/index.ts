export { getSubTeams, type SubTeam } from './subTeams'
