/**
 * The oldest browsers that the app runs on, those of mid-2020 and mid-2021: before them boxes in a row ignore `gap`, and
 * Safari can't read the photo that is to be marked. The build translates syntax and styles for them,
 * src/platform/olderPhones.ts adds what they lack of the language, and the journeys take it away (tests/phone.ts).
 */
export const oldestBrowsers = { chrome: 84, safari: 15 }
