import { fileTableStyles, Tab } from '@pages/ui-kit'
import { cloudFilesStore, type MyFilesTab } from '../../model'
import { FileBreadcrumb } from '../../views'
import styles from './MyFile.module.css'
import { MyFileTable } from './MyFileTable'
import { MyFileOprTool } from './MyFileOprTool'
import { useMyFileList } from './useMyFileList'

/** The teacher's own files. */
export function MyFile() {
  const currentTab = cloudFilesStore((state) => state.currentTab)
  const files = useMyFileList()

  function openTab(tab: string) {
    cloudFilesStore.set({ currentTab: tab as MyFilesTab, searchOptions: {}, vxSearchOptions: {} })
    files.prev(files.breadcrumbs[0].key)
  }

  return (
    <Tab
      className={`${fileTableStyles.fileTab} ${styles.tabs}`}
      activeKey={currentTab}
      onChange={openTab}
      tabBarExtraContent={
        <MyFileOprTool
          showBatchOpr={files.selectedResources.length > 0}
          searchKey={files.searchOptions.searchKey}
          setSearchKey={files.setSearchKey}
        />
      }
      items={[
        {
          key: 'myFiles',
          label: '其它文件',
          children: (
            <div className={styles.pane}>
              <FileBreadcrumb
                ellipsis
                className={styles.breadcrumbs}
                items={files.breadcrumbs}
                onItemClick={({ key }) => files.prev(key)}
              />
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
  )
}
