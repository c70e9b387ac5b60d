/**
 * The oldest supported browsers, from mid-2020 and mid-2021. Older ones ignore `gap` in flex boxes, and older
 * versions of Safari can't read the photo that the user wants to mark. The build translates syntax and styles for
 * these browsers, src/platform/olderPhones.ts adds missing functions, and the end-to-end tests remove newer functions
 * (tests/phone.ts).
 */
export const oldestBrowsers = { chrome: 84, safari: 15 }
