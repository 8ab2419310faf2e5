import { FilePane, FileTabs } from '@pages/features/cloud-files'
import { cloudFilesStore, type MyFilesTab } from '@pages/files'
import { useVxFileList } from '../courseware/useVxFileList'
import { VxFileOprTool } from '../courseware/VxFileOprTool'
import { VxFileTable } from '../courseware/VxFileTable'
import { MoveToModal } from '../moving/MoveToModal'
import { ShareToClassesModal } from '../sharing/ShareToClassesModal'
import { MyFileTable } from './MyFileTable'
import { MyFileOprTool } from './MyFileOprTool'
import { useMyFileList } from './useMyFileList'

/** The teacher's own files: courseware and all others. */
export function MyFile() {
  const currentTab = cloudFilesStore((state) => state.currentTab)
  const courseware = useVxFileList()
  const files = useMyFileList()

  function openTab(tab: MyFilesTab) {
    cloudFilesStore.set({ currentTab: tab, searchOptions: {}, vxSearchOptions: {} })
    files.prev(files.breadcrumbs[0].key)
    courseware.prev(courseware.breadcrumbs[0].key)
  }

  return (
    <>
      <FileTabs<MyFilesTab>
        activeKey={currentTab}
        onChange={openTab}
        tools={
          currentTab === 'vxFiles' ? (
            <VxFileOprTool files={courseware} />
          ) : (
            <MyFileOprTool
              showBatchOpr={files.selectedResources.length > 0}
              searchKey={files.searchOptions.searchKey}
              setSearchKey={files.setSearchKey}
            />
          )
        }
        items={[
          {
            key: 'vxFiles',
            label: 'Vx 课件',
            children: (
              <FilePane breadcrumbs={courseware.breadcrumbs} prev={courseware.prev}>
                <VxFileTable files={courseware} />
              </FilePane>
            ),
          },
          {
            key: 'myFiles',
            label: '其它文件',
            children: (
              <FilePane breadcrumbs={files.breadcrumbs} prev={files.prev}>
                <MyFileTable
                  next={files.next}
                  tableProps={files.resourceTableProps}
                  selectNum={files.selectedResources.length}
                  searchKey={files.searchOptions.searchKey}
                  loading={files.loading}
                  hasFailed={files.hasFailed}
                  deepLevel={files.breadcrumbs.length}
                />
              </FilePane>
            ),
          },
        ]}
      />
      <OpenDialogs />
    </>
  )
}

function OpenDialogs() {
  const { shares, moves } = cloudFilesStore((state) => ({
    shares: state.shareModalVisible,
    moves: state.moveModalVisible,
  }))
  return (
    <>
      {shares && <ShareToClassesModal />}
      {moves && <MoveToModal />}
    </>
  )
}
