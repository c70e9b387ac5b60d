export { flagOf, fromAddress } from './address'
export { firstPageLoaded } from './component'
export { declaredPages, definePage, pageAt, type AnyPage, type Page } from './declaration'
export {
  onBackPress, onPageHide, onPageShow, onPageUnload, useOpenPage, usePageInitData, usePageQuery, usePageResult, usePageShown,
} from './hooks'
export { useLayer } from './layers'
export { homePage, invokeTo, navigateTo, reLaunch } from './navigation'
export { onPulldownRefresh, onReachBottom, useAppPageContext } from './scrollHost'
export { default as PageStack } from './PageStack.vue'
export { stack as openPages, type OpenPage } from './stack'
export { startPages } from './start'
