import { GlobalStore } from '@pages/stores/global'

/** Opens the list of the school's classes, from which the teacher picks those to teach. */
export function goAddClass() {
  const { toggleWorkspaceClassesEditModalVisible, clearFirstManageTeachingClassesTag } = GlobalStore.get()
  toggleWorkspaceClassesEditModalVisible(true)
  clearFirstManageTeachingClassesTag()
}
