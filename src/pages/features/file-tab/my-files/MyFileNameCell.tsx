import { IconToolButton, RecordNameCell, useMyFileActions } from '@pages/features/cloud-files'
import { type CloudFileItem, maxFileNameLength } from '@pages/files'
import { Dropdown, FileNameLabel, ToolIcon } from '@pages/ui-kit'

interface MyFileNameCellProps {
  item: CloudFileItem
  searchText?: string
  onOpen: () => void
}

export function MyFileNameCell({ item, searchText, onOpen }: MyFileNameCellProps) {
  const { saveFileOrFolder, endEditing } = useMyFileActions()
  return (
    <RecordNameCell
      onDoubleClick={onOpen}
      left={
        <FileNameLabel
          name={item.name}
          extIcon={item.ext}
          searchText={searchText}
          editable
          edit={item.edit}
          maxLength={maxFileNameLength}
          onInputBlur={(text) => saveFileOrFolder(item, text)}
          onInputCancel={() => endEditing(item)}
        />
      }
      right={!item.edit && <RowTools item={item} />}
    />
  )
}

function RowTools({ item }: { item: CloudFileItem }) {
  const { shareFile, download, enableRename, showMoveModel, deleteFileAndDir } = useMyFileActions()
  const items = [
    { key: 'download', label: '下载', onClick: () => void download(item) },
    { key: 'rename', label: '重命名', onClick: () => enableRename(item) },
    { key: 'move', label: '移动到', onClick: () => showMoveModel([item]) },
    { key: 'delete', label: '删除', danger: true, onClick: () => deleteFileAndDir([item]) },
  ]
  return (
    <>
      <IconToolButton title="下发" onClick={() => shareFile([item])}>
        <ToolIcon name="paper-plane-tilt" />
      </IconToolButton>
      <Dropdown trigger={['click']} placement="bottomLeft" menu={{ items, style: { minWidth: 120 } }}>
        <IconToolButton title="更多">
          <ToolIcon name="dots-three" />
        </IconToolButton>
      </Dropdown>
    </>
  )
}
