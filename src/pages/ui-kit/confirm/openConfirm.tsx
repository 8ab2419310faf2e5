import { createRef } from 'react'
import { createRoot } from 'react-dom/client'
import { ThemeProvider } from '../theme/ThemeProvider'
import {
  ConfirmDialog,
  type ConfirmHandle,
  type ConfirmProps,
  type ConfirmTexts,
  type ConfirmType,
} from './ConfirmDialog'

/** Asks without a component that holds the dialog. `destroy` takes it away at once, without `onClose`. */
export function openConfirm(type: ConfirmType, props: ConfirmProps): ConfirmHandle {
  const root = createRoot(document.createElement('div'))
  const dialog = createRef<ConfirmHandle>()
  let options = props
  const draw = () =>
    root.render(
      <ThemeProvider>
        <ConfirmDialog {...options} ref={dialog} open type={type} />
      </ThemeProvider>,
    )
  draw()
  return {
    destroy: () => root.unmount(),
    update(changes: ConfirmTexts) {
      if (dialog.current) return dialog.current.update(changes)
      // Not drawn yet: it starts with the changes.
      options = { ...options, ...changes }
      draw()
    },
  }
}
