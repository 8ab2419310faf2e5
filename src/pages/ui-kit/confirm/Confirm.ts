import { ConfirmDialog, type ConfirmProps } from './ConfirmDialog'
import { openConfirm } from './openConfirm'

/** A question with its buttons: as a component, or asked at once by `info`, `warn` and `hint`. */
export const Confirm = Object.assign(ConfirmDialog, {
  info: (props: ConfirmProps) => openConfirm('info', props),
  warn: (props: ConfirmProps) => openConfirm('warning', props),
  hint: (props: ConfirmProps) => openConfirm('hint', props),
})
