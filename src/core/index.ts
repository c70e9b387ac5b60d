export * from './pages'
export { default as ZELAppPage } from './ZELAppPage.vue'
export { useAppFacade } from './facade'
export { isGone, isRefusal, userAbort, type Failure } from './errors'
export * from './formats'
export { path } from './requests/address'
export { apiDelete, apiGet, apiPost, apiPut, apiUpload } from './requests/api'
export {
  alsoNamed, amount, anyRecord, byName, contentOf, dateOnly, dayFrom, fileIds, filledText, firstText, flag, idAsSent, listOf, listOrEmpty,
  number, oneOf, oneOrMoreOf, orElse, pageOf, record, seriesOf, text, textOrEmpty, time, typedText, withReceived, type Amount, type Id,
  type Read, type Reader,
} from './requests/readers'
export { isFilled } from './requests/readOrReport'
export { confirm, protect, protectOp, reasonOf, showError } from './feedback/feedback'
export { callPhoneWithPermission, handlePermissionDenied, showPermissionExplanation } from './feedback/permissions'
export { beforeLogout, onSessionEnd, sessionEnded } from './session/current'
export type { SessionInfo } from './session/info'
export type { UserDataName } from './session/stored'
export { decryptPassword, encryptPassword } from './session/password'
export type { OtherRole, RoleCode } from './session/roles'
export { startSession } from './session/start'
export { useSystemStore } from './session/system'
export { useBioStore } from './session/bio'
export { isTemporaryFailure, type SocialBinding } from './session/tickets'
export {
  airConditioningId, coaches, electricians, foremen, groupLeaders, isForeman, maintainersOf, processNames, repairers, workshopLedBy,
  workshopOf, workshops, type ProcessCode, type Workshop,
} from './session/workshops'
export { apiBaseUrl, chooseBackEnd, hasTestEnv, isTestEnv, miniGameWebUrl, mobileLogin, nativeCamera, nativeVideoPlayer, onBackEnd, onPictureHost, packagesOnIOS, updateOrigins, wechatLogin } from './settings'
export { apiLog } from './logs/apiLog'
export { keptLog } from './logs/keptLog'
export { maskBody, maskSecrets } from './logs/maskSecrets'
export { smsLog, type SmsSendLogRecord } from './logs/smsLog'
export type { ApiMeta } from './requests/call'
export { debugMode, envOverride, hiddenFeatures, isAppDebugEnabled, quickLogin } from './developer'
