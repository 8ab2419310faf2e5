/*
 * Offers pictures, download and deletion for the homework that is selected in classWorkspaceStore.
 * At the level of the class the selection is made of folders, so pictures and downloads go through
 * functions that list the files in them first. Deeper down, or among search results, the selected
 * items themselves are previewed and downloaded.
 */
import { picturesOf, previewPictures, ToolButtonGroup, useMyFileActions } from '@pages/features/cloud-files'
import { classWorkspaceStore } from '@pages/files'
import { Button, ChevronDownSmallIcon, Dropdown } from '@pages/ui-kit'
import { deleteHomework } from './deleteHomework'
import { showRecentPictures } from './showRecentPictures'
import { downloadAllHomework, downloadRecentlyHomework, downloadTimeRangeHomework } from './downloads/downloadHomework'

/** `isClassLevel`: the folders of students are selected, of whose homework a part can be downloaded. */
export function HomeworkSelectionToolbar({ isClassLevel }: { isClassLevel: boolean }) {
  const { downloadFiles } = useMyFileActions()
  const selected = classWorkspaceStore((workspace) => workspace.selectedHomeworkResources)
  // Decides about the button only below the class, where two pictures are the least to compare.
  // For folders the button shows regardless, since their files aren't listed yet;
  // showRecentPictures tells if there are no pictures.
  const pictures = picturesOf(selected)
  const items = [
    { key: 'recent', label: '最近一次作业', onClick: () => void downloadRecentlyHomework(selected) },
    { key: 'all', label: '全部作业', onClick: () => void downloadAllHomework(selected) },
    { key: 'days', label: '指定日期', onClick: () => void downloadTimeRangeHomework(selected) },
  ]
  return (
    <ToolButtonGroup>
      {(isClassLevel || pictures.length > 1) && (
        <Button
          type="text"
          onClick={() => void (isClassLevel ? showRecentPictures(selected) : previewPictures(pictures))}
        >
          查看图片
        </Button>
      )}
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
