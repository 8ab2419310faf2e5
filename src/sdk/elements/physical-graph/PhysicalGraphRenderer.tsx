import { useSyncExternalStore } from 'react'
import { useIsOnlySelected } from '../../editing/selection/useIsOnlySelected'
import { SafeImage } from '../../kernel/components/SafeImage'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { openPhysicalGraphEditor } from './openPhysicalGraphEditor'
import type { PhysicalGraphModel } from './PhysicalGraphModel'
import './physicalGraph.css'

interface PhysicalGraphViewProps {
  model: PhysicalGraphModel
}

export function PhysicalGraphRenderer({ model }: PhysicalGraphViewProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  return (
    <div className="orvu-physical-graph" style={model.data.getSome(['width', 'height'])}>
      <PhysicalGraphPicture model={model} />
      {isEditMode && <EditButton model={model} />}
    </div>
  )
}

export function PhysicalGraphPureRenderer({ model }: PhysicalGraphViewProps) {
  return (
    <div className="orvu-physical-graph" style={model.data.getSome(['width', 'height'])}>
      <PhysicalGraphPicture model={model} />
    </div>
  )
}

function PhysicalGraphPicture({ model }: PhysicalGraphViewProps) {
  const picture = model.data.getIn('thumbnail')
  return picture ? <SafeImage src={picture.url} /> : null
}

function useIsMoving({ ctrlElement }: PhysicalGraphModel) {
  return useSyncExternalStore(
    (listener) => {
      const subscription = ctrlElement.onElementMoving(listener)
      return () => subscription.dispose()
    },
    // The end of a drag changes the element's place, and so draws it anew.
    () => ctrlElement.getIsMoving(),
  )
}

/** Stands beside the element while it is selected. */
function EditButton({ model }: PhysicalGraphViewProps) {
  const isSelected = useIsOnlySelected(model.id)
  const isMoving = useIsMoving(model)
  if (!isSelected || isMoving || model.ctrlElement.getIsLocked()) return null
  return (
    <button
      type="button"
      className="to-edit"
      onPointerDown={(event) => {
        // A press beside the element would end its selection.
        event.preventDefault()
        openPhysicalGraphEditor(model)
      }}
    >
      <span className="to-edit-icon">
        <svg viewBox="0 0 16 16" fill="none" stroke="#999" strokeLinejoin="round" aria-hidden>
          <path d="M8 2.5H2.5v11h11V8M6.5 9.5v-2l5-5 2 2-5 5z" />
        </svg>
      </span>
      <span className="to-edit-text">编辑</span>
    </button>
  )
}
