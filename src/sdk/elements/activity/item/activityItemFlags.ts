import type { ElementFields } from '../../../model/ElementData'
import type { ActivityType } from '../kinds/activityKinds'
import type { ActivityItemFields } from './ActivityItemModel'

type Flags = Partial<ActivityItemFields & Pick<ElementFields, 'ctrlEdgeResize'>>

/** What the kind of the activity decides about an item. */
export function getActivityItemTypeFlags(activityType?: ActivityType, resourceType?: string): Flags {
  const isContainer = resourceType === 'Container'
  switch (activityType) {
    case 'GroupCompetition':
      return { ctrlPinch: false }
    case 'SuperClassify':
      return { horizontalPadding: 10 }
    case 'GapFilling':
      return { horizontalPadding: 0, ctrlPinch: isContainer, ctrlEditable: !isContainer }
    case 'TextMatch':
    case 'Classify':
      return { ctrlEditable: true }
    case 'Judge':
      return { ctrlEditable: true, ctrlPinch: false, ctrlEdgeResize: false }
    case 'Choice':
      return { ctrlEditable: false, ctrlPinch: false, ctrlEdgeResize: false }
    default:
      return {}
  }
}
