import { type ReactNode } from 'react'
import {
  FileSearchField,
  fileUploadSelection,
  picturesOf,
  previewPictures,
  ToolButtonGroup,
  useMyFileActions,
} from '@pages/features/cloud-files'
import { cloudFilesStore } from '@pages/files'
import { Button, ChevronDownSmallIcon, Dropdown, RefreshBtn, Space, ToolIcon } from '@pages/ui-kit'

interface OprToolProps {
  /** Rows are selected: the tools for them take the place of the others. */
  showBatchOpr: boolean
  searchKey?: string
  setSearchKey: (key: string) => void
}

export function MyFileOprTool({ showBatchOpr, searchKey, setSearchKey }: OprToolProps) {
  if (showBatchOpr) return <ShareOrMoreBtn />
  return (
    <Space size={16}>
      <RefreshBtn onClick={() => cloudFilesStore.get().refreshResources()} />
      <FileSearchField placeholder="搜索我的文件" searchKey={searchKey} onSearch={setSearchKey} />
      <NewFolderBtn />
      <NewUploadBtn />
    </Space>
  )
}

function NewFolderBtn() {
  const { enableCreateFolder } = useMyFileActions()
  return (
    <Button icon={<ToolIcon name="folder-plus" />} onClick={enableCreateFolder}>
      新建
    </Button>
  )
}

function NewUploadBtn() {
  const items = [
    { key: 'files', label: '选择文件', onClick: () => void fileUploadSelection.selectUploadFiles() },
    { key: 'folders', label: '选择文件夹', onClick: () => void fileUploadSelection.selectUploadDir() },
  ]
  return (
    <Dropdown trigger={['click']} placement="bottomRight" menu={{ items, style: { minWidth: 120 } }}>
      <Button type="primary" icon={<ToolIcon name="upload-simple" />}>
        上传 <ChevronDownSmallIcon />
      </Button>
    </Dropdown>
  )
}

function ShareOrMoreBtn() {
  const { shareFile, cancelShareFile, showMoveModel, deleteFileAndDir } = useMyFileActions()
  const selected = cloudFilesStore((state) => state.selectedResources)
  const pictures = picturesOf(selected)
  const items = [
    { key: 'move', label: '移动到', onClick: () => showMoveModel(selected) },
    { key: 'delete', label: '删除', danger: true, onClick: () => deleteFileAndDir(selected) },
  ]
  const tool = (label: ReactNode, onClick?: () => void) => (
    <Button type="text" onClick={onClick}>
      {label}
    </Button>
  )
  return (
    <ToolButtonGroup>
      {pictures.length > 1 && tool('查看图片', () => void previewPictures(pictures))}
      {tool('下发资料', () => shareFile())}
      {tool('取消下发', () => cancelShareFile(selected))}
      <Dropdown trigger={['click']} placement="bottomLeft" menu={{ items, style: { minWidth: 120 } }}>
        {tool(
          <>
            更多 <ChevronDownSmallIcon />
          </>,
        )}
      </Dropdown>
    </ToolButtonGroup>
  )
}
