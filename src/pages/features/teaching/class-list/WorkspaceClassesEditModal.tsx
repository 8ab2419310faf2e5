import type { WorkspaceClass } from '@pages/classroom'
import { useIsOpen } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { AddClassModal } from './AddClassModal'
import { useClassListEdit } from './useClassListEdit'

/** The teacher picks the classes to teach out of those of the school. */
export function WorkspaceClassesEditModal({ onCancel }: { onCancel: () => void }) {
  const { saveClass } = useClassListEdit()
  const unitId = GlobalStore(({ deviceBindInfo }) => deviceBindInfo?.unitId ?? '')
  const isOpen = useIsOpen()
  const save = (classes: WorkspaceClass[]) => saveClass(unitId, classes, () => isOpen() && onCancel())
  return <AddClassModal open okText="确 定" onConfirm={save} onCancel={onCancel} />
}
