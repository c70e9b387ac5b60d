import { watch } from 'vue'
import { fromAddress } from './address'
import { pressBack } from './back'
import { declareRest, pageAt } from './declaration'
import { startHistory, startingAddresses } from './history'
import { homePage } from './navigation'
import { newPage, putOnTop, setStack, stack } from './stack'

/** Opens the pages of the address, or the home page when none of them exists. */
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

/** Pauses in milliseconds between the tries. */
const patience = [500, 2000]

/** Loads the declarations of all pages. Fails when they can't be loaded; the start then offers a retry, and the link is kept. */
async function declareAll() {
  for (const pause of patience) {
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

/** Opens a page from a link. A link of another app may carry a token, which signs its user in first. */
function openAt(address: string) {
  const { path, query } = fromAddress(address)
  const isHandedOver = query.isSso === 'true' && Boolean(query.ssoToken || query.token)
  const page = pageAt(isHandedOver ? 'mod/auth/sso' : path)
  return page && newPage(page, isHandedOver ? { ...query, redirect: path } : query)
}
