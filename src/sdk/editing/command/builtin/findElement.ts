import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ILogService } from '../../../kernel/ids/ILogService'
import type { CtrlElement } from '../../../model/CtrlElement'

interface WantedElement {
  /** As in the courseware file. */
  elementId: string
  types: readonly string[]
  /** Logged when the element is of another type. */
  otherType: string
}

/** The controller of an element of the current slide. Hosts may name one that isn't there, which is only logged. */
export function findElement<Controller>({ elementId, types, otherType }: WantedElement) {
  const element = serviceAccessor.elementService.getElementByDataId(elementId)
  const isWanted = element && types.includes(element.data.get('_type'))
  if (isWanted) return element.ctrlElement as CtrlElement & Controller
  orvuDepsContainer.get(ILogService).error(element ? otherType : '没有传入正确的元素 ID')
  return undefined
}
