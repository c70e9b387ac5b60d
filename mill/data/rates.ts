/** What one machine turns out and uses in a shift without stops: kilograms of cotton or yarn, kilowatt hours. */
export const rates: Record<string, { kg: number; kWh: number }> = {
  WP_BP: { kg: 5800, kWh: 25 },
  WP_BL: { kg: 2850, kWh: 130 },
  WP_Card: { kg: 360, kWh: 110 },
  WP_PreDraw: { kg: 1750, kWh: 60 },
  WP_Lap: { kg: 5100, kWh: 50 },
  WP_Combing: { kg: 1080, kWh: 45 },
  WP_EndDraw: { kg: 860, kWh: 60 },
  WP_Roving: { kg: 710, kWh: 140 },
  WP_Spinning: { kg: 140, kWh: 330 },
  WP_Winding: { kg: 418, kWh: 130 },
  WP_Package: { kg: 5550, kWh: 40 },
  WP_Auxiliary: { kg: 65, kWh: 60 },
  WP_TailYarn: { kg: 0, kWh: 18 },
  WP_TopRoller: { kg: 0, kWh: 12 },
  WP_AirConditioner: { kg: 0, kWh: 800 },
  WP_Compressor: { kg: 0, kWh: 900 },
}
