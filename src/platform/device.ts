const agent = globalThis.navigator?.userAgent ?? ''

export const isIOS = /iPhone|iPad|iPod/.test(agent)
export const isAndroid = /Android/.test(agent) && !/HarmonyOS/.test(agent)

/** Whether the page may run in a phone shell of the mills, judged by the web view. Browsers and chat apps name themselves. */
export const isInShell = (/; wv\)|ArkWeb|HarmonyOS/.test(agent) || (isIOS && !agent.includes('Safari/')))
  && !/MicroMessenger|DingTalk|QQ\/|Alipay|HuaweiBrowser/.test(agent)

/** Describes the phone, for support. */
export const describePhone = () => ({
  agent,
  language: navigator.language,
  pixelRatio: devicePixelRatio,
  screen: `${screen.width} x ${screen.height}`,
  window: `${innerWidth} x ${innerHeight}`,
  network:
    (navigator as { connection?: { effectiveType?: string } }).connection?.effectiveType ?? (navigator.onLine ? 'online' : 'offline'),
})
