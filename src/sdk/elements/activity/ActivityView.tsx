/*
 * Chooses how the activity of a slide is drawn, from its kind and from where it is shown. The
 * table gives the renderer of the kind; one with a transform plays in a frame, one without plays
 * directly on the slide.
 */
import { useContext } from 'react'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { ActivityModel } from './ActivityModel'
import { activityRendererTable } from './activityRendererTable'
import { ActivityFrame } from './frame-play/ActivityFrame'

/** Lies under the elements of its slide, and is as large as that. */
export function ActivityView({ model }: { model: ActivityModel }) {
  const { isPure } = useContext(ContainerPureContext)
  const isEditMode = useService(IConfigService).isEditMode()
  const { key, config } = model.data.getSome(['key', 'config'])
  const renderer = key && activityRendererTable[key]
  // A kind that the table lacks, or an activity without a configuration, draws nothing.
  if (!renderer || !config) return null

  // Thumbnails start no games.
  const isPlaying = !isEditMode && !isPure
  // Without a transform there is no edit view, so both the editor and thumbnails stay empty here.
  if (!renderer.transform) return isPlaying ? <renderer.PlayView model={model} /> : null
  if (isPlaying) return <ActivityFrame model={model} transform={renderer.transform} />
  return (
    <div style={serviceAccessor.slideService.getSize(model.ctrlElement.getSlideId())}>
      <renderer.EditView model={model} />
    </div>
  )
}
