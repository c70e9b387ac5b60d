/** What a home shows of a month's shifts. */
export interface Calendar {
  /** Whose shifts: `groups` offers those of each group, the one on duty first. */
  of: 'user' | 'ownGroup' | 'groups'
  /** Says of each day whether it is an early or a late shift. */
  tellsTurn?: boolean
  /** The title says in which group the user is. */
  namesGroup?: boolean
  /** The shift management that belongs to it; `single` changes the days of one person only. */
  leadsTo?: 'production' | 'maintenance' | 'single'
}
