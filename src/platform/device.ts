const agent = globalThis.navigator?.userAgent ?? ''

export const isIOS = /iPhone|iPad|iPod/.test(agent)
export const isAndroid = /Android/.test(agent) && !/HarmonyOS/.test(agent)

/** Whether a phone shell of our own may show the page, as far as its web view tells: browsers and chats name themselves. */
export const isInShell = (/; wv\)|ArkWeb|HarmonyOS/.test(agent) || (isIOS && !agent.includes('Safari/')))
  && !/MicroMessenger|DingTalk|QQ\/|Alipay|HuaweiBrowser/.test(agent)

/** For whoever has to find out what is special about a phone. */
export const describePhone = () => ({
  agent,
  language: navigator.language,
  pixelRatio: devicePixelRatio,
  screen: `${screen.width} x ${screen.height}`,
  window: `${innerWidth} x ${innerHeight}`,
  network:
    (navigator as { connection?: { effectiveType?: string } }).connection?.effectiveType ?? (navigator.onLine ? 'online' : 'offline'),
})
