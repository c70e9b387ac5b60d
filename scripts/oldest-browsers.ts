/**
 * The oldest supported browsers, from mid-2020 and mid-2021. Before them, flex boxes ignore `gap`, and Safari can't
 * read the photo that is to be marked. The build translates syntax and styles for them, src/platform/olderPhones.ts
 * adds missing functions, and the journeys take those away (tests/phone.ts).
 */
export const oldestBrowsers = { chrome: 84, safari: 15 }
