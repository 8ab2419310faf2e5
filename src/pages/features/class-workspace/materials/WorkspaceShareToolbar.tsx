import { ToolButtonGroup } from '@pages/features/cloud-files'
import { classWorkspaceStore, type ShareRecordItem } from '@pages/files'
import { Button, RefreshBtn, Space } from '@pages/ui-kit'
import { ImportMenu } from './importing/ImportMenu'
import { useShareRecordActions } from './useShareRecordActions'

/** Tools for the materials, or for what is selected of them. */
export function WorkspaceShareToolbar() {
  const selected = classWorkspaceStore((workspace) => workspace.selectedShareResources)
  if (selected.length > 0) return <SelectionTools selected={selected} />
  return (
    <Space size={16}>
      <RefreshBtn onClick={() => classWorkspaceStore.get().refreshShareResources()} />
      <ImportMenu />
    </Space>
  )
}

function SelectionTools({ selected }: { selected: ShareRecordItem[] }) {
  const { deleteRecords } = useShareRecordActions()
  return (
    <ToolButtonGroup>
      <Button type="text" onClick={() => deleteRecords(selected)}>
        移除
      </Button>
    </ToolButtonGroup>
  )
}
