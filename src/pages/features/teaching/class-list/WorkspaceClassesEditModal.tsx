import { GlobalStore } from '@pages/stores/global'
import { AddClassModal } from './AddClassModal'
import { useClassListEdit } from './useClassListEdit'

/** The teacher picks the classes to teach out of those of the school. */
export function WorkspaceClassesEditModal({ onCancel }: { onCancel: () => void }) {
  const { saveClass } = useClassListEdit()
  const unitId = GlobalStore(({ deviceBindInfo }) => deviceBindInfo?.unitId ?? '')
  return <AddClassModal open okText="确 定" onConfirm={(classes) => saveClass(unitId, classes)} onCancel={onCancel} />
}
