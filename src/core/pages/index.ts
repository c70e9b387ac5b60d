export { flagOf, fromAddress, toAddress } from './address'
export { firstPageLoaded } from './component'
export { declaredPages, declareRest, definePage, pageAt, restOfPages, titleOf, type AnyPage, type Page } from './declaration'
export {
  onBackPress, onPageShow, onPageUnload, provideInView, useInView, useOpenPage, usePageInitData, usePageQuery, usePageResult,
  usePageShown,
} from './hooks'
export { useLayer } from './layers'
export { homePage, invokeTo, navigateTo, reLaunch, returnTo } from './navigation'
export { onPulldownRefresh, onReachBottom, provideScrollHost, useAppPageContext } from './scrollHost'
export { default as ErrorBoundary } from './ErrorBoundary.vue'
export { default as PageStack } from './PageStack.vue'
export { default as PullArea } from './PullArea.vue'
export { isOpen, keepMounted, stack as openPages, topPage, type OpenPage } from './stack'
export { startPages } from './start'
