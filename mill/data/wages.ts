/** Wages in yuan. */
export const wages = {
  /** Wage for each ton that a machine produces, keyed by process. Operators and packers are paid by it. */
  perTon: {
    WP_BP: 9, WP_Card: 40, WP_PreDraw: 20, WP_Lap: 10, WP_Combing: 25, WP_EndDraw: 38,
    WP_Roving: 63, WP_Spinning: 195, WP_Winding: 128, WP_Package: 39, WP_Auxiliary: 390,
  } as Partial<Record<string, number>>,
  /**
   * Wage for each shift, for people who aren't paid by output. Day workers get less for a shift, since they have more
   * shifts in a month.
   */
  perShift: { groups: { worker: 200, leader: 300 }, day: { worker: 170, leader: 240 } },
  meal: 15,
  night: 20,
  /** Monthly bonus for people without an absence. */
  fullAttendance: 300,
  /** Monthly bonus for full years of service: none in the first year, 100 in the second, 300 from the third on. */
  seniority: [0, 100, 300],
}

/** Deductions from a month's pay: 0.05 stands for five per cent of it. Only the pay above `untaxed` (in yuan) is taxed. */
export const deductions = { socialInsurance: 0.105, providentFund: 0.05, tax: 0.03, untaxed: 5000 }
