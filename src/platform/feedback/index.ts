export { askUser, chooseAction, dropQuestions } from './dialogs'
export { loading, showLoading } from './loading'
export { closePopup } from './popups'
export { showToast } from './toast'
