/** What the mills pay, in yuan. */
export const wages = {
  /** Operators and packers, for a ton of what their machines turn out. */
  perTon: {
    WP_BP: 9, WP_Card: 40, WP_PreDraw: 20, WP_Lap: 10, WP_Combing: 25, WP_EndDraw: 38,
    WP_Roving: 63, WP_Spinning: 195, WP_Winding: 128, WP_Package: 39, WP_Auxiliary: 390,
  } as Partial<Record<string, number>>,
  /** All others for a shift; day people come more often. */
  perShift: { groups: { worker: 200, leader: 300 }, day: { worker: 170, leader: 240 } },
  meal: 15,
  night: 20,
  /** For a month without a day missed. */
  fullAttendance: 300,
  /** A month, after so many years. */
  seniority: [0, 100, 300],
}

/** What is kept back of a month's pay. */
export const deductions = { socialInsurance: 0.105, providentFund: 0.05, tax: 0.03, untaxed: 5000 }
