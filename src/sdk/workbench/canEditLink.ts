import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { ElementModel } from '../model/ElementModel'

/** Whether the link of what is selected can be made, or changed when there is one. */
export function canEditLink(elements: ElementModel[]): boolean {
  const { hyperlinkService: links } = serviceAccessor
  if (elements.length !== 1 || elements[0].ctrlElement.getIsLocked()) return false
  return links.canAttachHyperlink(elements) || links.containHyperlink(elements)
}
