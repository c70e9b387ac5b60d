import { watch } from 'vue'
import { fromAddress } from './address'
import { pressBack } from './back'
import { declareRest, pageAt } from './declaration'
import { startHistory, startingAddresses } from './history'
import { homePage } from './navigation'
import { newPage, pageToOpen, putOnTop, setStack, stack } from './stack'

/** Opens the pages at the start of the app: those open before a reload or the page of a link, else the home page. */
export async function startPages() {
  const addresses = startingAddresses()
  if (addresses.some(isUnknown)) await declareAll()
  const pages = addresses.map(openAt).filter(page => page !== undefined)
  setStack(pages.length ? pages : [newPage(homePage())])

  const follow = startHistory({
    stack: () => stack.value,
    onBack: pressBack,
    onLink(address) {
      const page = openAt(address)
      if (page) putOnTop(page)
    },
  })
  watch(stack, follow, { flush: 'sync' })
}

/** Milliseconds to wait before each further attempt. */
const retryPauses = [500, 2000]

/**
 * Loads the declarations of all pages. If all attempts fail, the app doesn't start; index.html then offers to try
 * again, and the link isn't lost.
 */
async function declareAll() {
  for (const pause of retryPauses) {
    try {
      return await declareRest()
    } catch {
      await new Promise(resolve => setTimeout(resolve, pause))
    }
  }
  return declareRest()
}

function isUnknown(address: string) {
  const { path } = fromAddress(address)
  return path !== '' && !pageAt(path)
}

/** Returns the page of a link. A link from another app may carry a token; its page then opens after signing the user in. */
function openAt(address: string) {
  const { path, query } = fromAddress(address)
  const isHandedOver = query.isSso === 'true' && Boolean(query.ssoToken || query.token)
  const page = pageAt(isHandedOver ? 'mod/auth/sso' : path)
  return page && pageToOpen(page, isHandedOver ? { ...query, redirect: path } : query)
}
