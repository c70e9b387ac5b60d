/** Wages in yuan. */
export const wages = {
  /** Wage for each ton that the machines produce. For operators and packers. */
  perTon: {
    WP_BP: 9, WP_Card: 40, WP_PreDraw: 20, WP_Lap: 10, WP_Combing: 25, WP_EndDraw: 38,
    WP_Roving: 63, WP_Spinning: 195, WP_Winding: 128, WP_Package: 39, WP_Auxiliary: 390,
  } as Partial<Record<string, number>>,
  /** Wage for each shift, for all other people. Day workers have more shifts. */
  perShift: { groups: { worker: 200, leader: 300 }, day: { worker: 170, leader: 240 } },
  meal: 15,
  night: 20,
  /** Bonus for a month without an absence. */
  fullAttendance: 300,
  /** Monthly bonus by full years of service. */
  seniority: [0, 100, 300],
}

/** Deductions from a month's pay. */
export const deductions = { socialInsurance: 0.105, providentFund: 0.05, tax: 0.03, untaxed: 5000 }
