import { useSyncExternalStore } from 'react'
import { useIsOnlySelected } from '../../editing/selection/useIsOnlySelected'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { ElementModel } from '../../model/ElementModel'
import './editButton.css'

interface EditButtonProps {
  model: ElementModel
  onPress(): void
}

/** Opens the editor of an element's content. It stands beside the element while that alone is selected. */
export function EditButton({ model, onPress }: EditButtonProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  const isSelected = useIsOnlySelected(model.id)
  const isMoving = useIsMoving(model)
  if (!isEditMode || !isSelected || isMoving || model.ctrlElement.getIsLocked()) return null
  return (
    <button
      type="button"
      className="to-edit"
      onPointerDown={(event) => {
        // A press beside the element would end its selection.
        event.preventDefault()
        onPress()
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

/** Whether the element is being dragged. */
export function useIsMoving({ ctrlElement }: ElementModel) {
  return useSyncExternalStore(
    (listener) => {
      const subscription = ctrlElement.onElementMoving(listener)
      return () => subscription.dispose()
    },
    // The end of a drag changes the element's place, and so draws it anew.
    () => ctrlElement.getIsMoving(),
  )
}
