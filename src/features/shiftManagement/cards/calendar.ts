/** The settings of the shift calendar on a home. */
export interface Calendar {
  /**
   * The people whose shifts the calendar shows. `groups` shows a tab for each shift group, beginning with the group
   * that is working now.
   */
  of: 'user' | 'ownGroup' | 'groups'
  /** Marks days with an early or a late shift. */
  tellsTurn?: boolean
  /** Shows the user's shift group in the title. */
  namesGroup?: boolean
  /**
   * The page for changing shifts that the calendar links to: the one for production or for maintenance. With
   * `single`, the leader can change the shifts of one person only.
   */
  leadsTo?: 'production' | 'maintenance' | 'single'
}
