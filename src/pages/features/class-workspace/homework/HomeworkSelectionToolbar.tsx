import { ToolButtonGroup, useMyFileActions } from '@pages/features/cloud-files'
import { classWorkspaceStore } from '@pages/files'
import { Button, ChevronDownSmallIcon, Dropdown } from '@pages/ui-kit'
import { deleteHomework } from './deleteHomework'
import { downloadAllHomework, downloadRecentlyHomework, downloadTimeRangeHomework } from './downloads/downloadHomework'

/** `isClassLevel`: the folders of students are selected, of whose homework a part can be downloaded. */
export function HomeworkSelectionToolbar({ isClassLevel }: { isClassLevel: boolean }) {
  const { downloadFiles } = useMyFileActions()
  const selected = classWorkspaceStore((workspace) => workspace.selectedHomeworkResources)
  const items = [
    { key: 'recent', label: '最近一次作业', onClick: () => void downloadRecentlyHomework(selected) },
    { key: 'all', label: '全部作业', onClick: () => void downloadAllHomework(selected) },
    { key: 'days', label: '指定日期', onClick: () => void downloadTimeRangeHomework(selected) },
  ]
  return (
    <ToolButtonGroup>
      {isClassLevel ? (
        <Dropdown trigger={['click']} placement="bottomLeft" menu={{ items, style: { minWidth: 136 } }}>
          <Button type="text">
            下载 <ChevronDownSmallIcon />
          </Button>
        </Dropdown>
      ) : (
        <Button type="text" onClick={() => void downloadFiles(selected)}>
          下载
        </Button>
      )}
      <Button type="text" onClick={() => deleteHomework(selected)}>
        删除
      </Button>
    </ToolButtonGroup>
  )
}
