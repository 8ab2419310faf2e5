import { showMessage } from './showMessage'
import { removeToast, setToastPlace, showToast } from './showToast'

/** The toasts of this page. */
export const ToastManager = {
  setGlobalConfig: setToastPlace,
  toast: showToast,
  message: showMessage,
  destroy: removeToast,
}
