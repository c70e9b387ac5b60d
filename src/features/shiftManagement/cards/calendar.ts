/** Options of the shift calendar on home pages. */
export interface Calendar {
  /** The shifts to show. `groups` has a tab for each group, beginning with the one on duty. */
  of: 'user' | 'ownGroup' | 'groups'
  /** Marks early and late shifts. */
  tellsTurn?: boolean
  /** Shows the user's group in the title. */
  namesGroup?: boolean
  /** The shift management that the calendar links to. `single` changes the schedule of one person only. */
  leadsTo?: 'production' | 'maintenance' | 'single'
}
