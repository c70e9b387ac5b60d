export { askUser, chooseAction } from './dialogs'
export { showLoading } from './loading'
export { closePopup } from './popups'
export { showToast } from './toast'
