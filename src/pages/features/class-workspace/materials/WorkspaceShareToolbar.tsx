import { classWorkspaceStore } from '@pages/files'
import { Button, RefreshBtn, Space } from '@pages/ui-kit'
import { ImportMenu } from './importing/ImportMenu'
import { useShareRecordActions } from './useShareRecordActions'

/** Tools for the materials, or for what is selected of them. */
export function WorkspaceShareToolbar() {
  const hasSelection = classWorkspaceStore((workspace) => workspace.selectedShareResources.length > 0)
  if (hasSelection) return <RemoveShareButton />
  return (
    <Space size={16}>
      <RefreshBtn onClick={() => classWorkspaceStore.get().refreshShareResources()} />
      <ImportMenu />
    </Space>
  )
}

function RemoveShareButton() {
  const { deleteRecords } = useShareRecordActions()
  return (
    <Button type="text" onClick={() => deleteRecords(classWorkspaceStore.get().selectedShareResources)}>
      移除
    </Button>
  )
}
