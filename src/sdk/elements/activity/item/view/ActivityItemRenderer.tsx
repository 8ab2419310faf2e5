/*
 * Chooses how an activity item is drawn from its activity's type, its own resource type and the
 * mode. Containers of a gap filling or a text match get views of their own, other items the plain
 * one, and nothing is drawn where the activity's page does the showing.
 */
import { useContext, useLayoutEffect } from 'react'
import { ContainerPureContext } from '../../../../kernel/container/containerContexts'
import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'
import { isTemplateActivity } from '../../kinds/activityTemplates'
import type { ActivityItemModel } from '../ActivityItemModel'
import { ActivityItemView } from './ActivityItemView'
import { GapFillContainerView } from './GapFillContainerView'
import { TextMatchContainerView } from './TextMatchContainerView'

export function ActivityItemRenderer({ model }: { model: ActivityItemModel }) {
  const { data, ctrlElement } = model
  const { isPure } = useContext(ContainerPureContext)
  const isEditMode = useService(IConfigService).isEditMode()
  const activityType = ctrlElement.findActivityType()
  // The activity's own page shows them. Thumbnails have none.
  const isShownElsewhere = isTemplateActivity(activityType) && !isEditMode && !isPure

  // Without a dependency list this runs after each render. It stands above the early return
  // because hooks must be called in the same order every time, and because hidden items need it
  // too.
  useLayoutEffect(() => {
    ctrlElement.initConfig()
    if (isShownElsewhere) ctrlElement.takeNoRoom()
  })

  if (isShownElsewhere) return null
  const isContainer = data.get('resourceType') === 'Container'
  if (isContainer && activityType === 'GapFilling') return <GapFillContainerView model={model} />
  if (isContainer && activityType === 'TextMatch') return <TextMatchContainerView model={model} />
  return <ActivityItemView model={model} />
}
