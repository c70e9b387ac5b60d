/**
 * The output in kilograms, the use of power in kilowatt hours and the speed of a machine that runs for a whole shift
 * without stops. Keyed by process.
 */
export const rates: Record<string, { kg: number, kWh: number, speed: number }> = {
  WP_BP: { kg: 5800, kWh: 25, speed: 12 },
  WP_BL: { kg: 2850, kWh: 130, speed: 800 },
  WP_Card: { kg: 360, kWh: 110, speed: 180 },
  WP_PreDraw: { kg: 1750, kWh: 60, speed: 520 },
  WP_Lap: { kg: 5100, kWh: 50, speed: 110 },
  WP_Combing: { kg: 1080, kWh: 45, speed: 400 },
  WP_EndDraw: { kg: 860, kWh: 60, speed: 450 },
  WP_Roving: { kg: 710, kWh: 140, speed: 1150 },
  WP_Spinning: { kg: 139, kWh: 330, speed: 18750 },
  WP_Winding: { kg: 418, kWh: 130, speed: 1200 },
  WP_Package: { kg: 5550, kWh: 40, speed: 2 },
  WP_Auxiliary: { kg: 130, kWh: 60, speed: 1 },
  WP_TailYarn: { kg: 0, kWh: 18, speed: 40 },
  WP_TopRoller: { kg: 0, kWh: 12, speed: 60 },
  WP_AirConditioner: { kg: 0, kWh: 800, speed: 600 },
  WP_Compressor: { kg: 0, kWh: 900, speed: 1500 },
}

/** Approximate weight of a pack of yarn and of a bag of dust in kilograms, keyed by process. */
export const pieces: Record<string, number> = { WP_Package: 50, WP_Auxiliary: 45 }
