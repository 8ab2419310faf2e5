/*
 * Shows two lists of files as tabs, each under its own breadcrumbs, together with the dialogs for
 * sharing and moving. The state of both lists is taken here, above the tabs, because the tools in
 * the tab bar and the pane below must work on the same list. The open tab and the visibility of
 * the dialogs live in `cloudFilesStore`.
 */
import { fileTableStyles, Tab } from '@pages/ui-kit'
import { type Breadcrumb, cloudFilesStore, type MyFilesTab } from '../../model'
import { FileBreadcrumb } from '../../views'
import { useVxFileList } from '../courseware/useVxFileList'
import { VxFileOprTool } from '../courseware/VxFileOprTool'
import { VxFileTable } from '../courseware/VxFileTable'
import { MoveToModal } from '../moving/MoveToModal'
import { ShareToClassesModal } from '../sharing/ShareToClassesModal'
import styles from './MyFile.module.css'
import { MyFileTable } from './MyFileTable'
import { MyFileOprTool } from './MyFileOprTool'
import { useMyFileList } from './useMyFileList'

/** The teacher's own files: courseware and all others. */
export function MyFile() {
  // Any value but 'vxFiles' brings the tools of the other files.
  const currentTab = cloudFilesStore((state) => state.currentTab)
  const courseware = useVxFileList()
  const files = useMyFileList()

  // The cast holds as long as the keys of the items below are the names in `MyFilesTab`.
  function openTab(tab: string) {
    // Both searches end in the same update that changes the tab, so that neither list comes back
    // filtered.
    cloudFilesStore.set({ currentTab: tab as MyFilesTab, searchOptions: {}, vxSearchOptions: {} })
    // Both lists return to the first folder of their way, the one being left as well as the one
    // being opened. Each way must hold at least its root: with no breadcrumbs, reading `key` would
    // throw.
    files.prev(files.breadcrumbs[0].key)
    courseware.prev(courseware.breadcrumbs[0].key)
  }

  return (
    <>
      <Tab
        className={`${fileTableStyles.fileTab} ${styles.tabs}`}
        activeKey={currentTab}
        onChange={openTab}
        tabBarExtraContent={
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
              <div className={styles.pane}>
                <MyFileBreadcrumbBar data={courseware.breadcrumbs} prev={courseware.prev} />
                <VxFileTable files={courseware} />
              </div>
            ),
          },
          {
            key: 'myFiles',
            label: '其它文件',
            children: (
              <div className={styles.pane}>
                <MyFileBreadcrumbBar data={files.breadcrumbs} prev={files.prev} />
                <MyFileTable
                  next={files.next}
                  tableProps={files.resourceTableProps}
                  selectNum={files.selectedResources.length}
                  searchKey={files.searchOptions.searchKey}
                  loading={files.loading}
                  deepLevel={files.breadcrumbs.length}
                />
              </div>
            ),
          },
        ]}
      />
      <OpenDialogs />
    </>
  )
}

/**
 * `prev` gets the key alone, so it need not know whether a folder or the dots were clicked. For a
 * way of four folders cut to its ends, the dots carry the key of the third, and a click on them
 * goes up one level.
 */
const MyFileBreadcrumbBar = ({ data, prev }: { data: Breadcrumb[]; prev: (key: string) => void }) => (
  <FileBreadcrumb ellipsis className={styles.breadcrumbs} items={data} onItemClick={({ key }) => prev(key)} />
)

function OpenDialogs() {
  const { shares, moves } = cloudFilesStore((state) => ({
    shares: state.shareModalVisible,
    moves: state.moveModalVisible,
  }))
  // Each dialog is mounted only while its flag is set, so whatever state its component keeps
  // begins anew at the next opening.
  return (
    <>
      {shares && <ShareToClassesModal />}
      {moves && <MoveToModal />}
    </>
  )
}
