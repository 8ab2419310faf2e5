/*
 * Offers a toolbar button for one circle that opens an angle editor in a util slot on the stage,
 * starting from the circle's present angle. Confirming writes the new angle inside `recordStep`
 * and then closes the editor; `onClose` and a stage reset run the same `close`. The
 * `ctrlGeoEditAngle` value in the circle's data follows the editor, and the toolbar is redrawn
 * after each change of it.
 */
import type { UtilSlotHandle } from '../../../kernel/ids/slots'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { CtrlButton } from '../../../play/widgets/toolbar/ctrlButtons'
import { recordStep } from '../../../editing/history/recordStep'
import type { GeometryElementModel } from '../GeometryElementModel'
import { CentralAngleEditor } from './CentralAngleEditor'

/** Makes a sector of the circle, or a whole circle again. */
export const centralAngleButton = (circle: GeometryElementModel): CtrlButton => ({
  type: 'geoEditAngle',
  text: orvuDepsContainer.get(II18ner).formatMessage('geometry:editAngle'),
  className: 'icon-ic_angle_normal',
  stateKey: 'ctrlGeoEditAngle',
  ctrlActivable: false,
  func: ({ forceUpdate }) => openCentralAngleEditor(circle, forceUpdate),
})

function openCentralAngleEditor({ data, ctrlElement }: GeometryElementModel, redrawToolbar: () => void) {
  const { stageService } = serviceAccessor
  const setOpen = (isOpen: boolean) => {
    data.set('ctrlGeoEditAngle', isOpen)
    redrawToolbar()
  }
  // Reads `slot` and `reset`, which are assigned further down, so a call before both exist would
  // throw.
  const close = () => {
    slot.remove()
    reset.dispose()
    setOpen(false)
  }
  const slot: UtilSlotHandle = stageService.addUtilSlot(CentralAngleEditor, {
    defaultValue: ctrlElement.getAngleOfEllipse(),
    onClose: close,
    onConfirm(angle: number) {
      recordStep(() => void ctrlElement.setEditableProperty({ angle }))
      close()
    },
  })
  const reset = stageService.onReset(close)
  setOpen(true)
}
