import { showMessage, type MessageOptions } from '@pages/ui-kit'

/** Over the middle of the files, beside the side bar. */
export const showFileToast = ({ msg, type }: Pick<MessageOptions, 'msg' | 'type'>) =>
  showMessage({ msg, type, left: 'calc(50% + 116px)' })
