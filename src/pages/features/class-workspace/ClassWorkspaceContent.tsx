/*
 * Draws the materials and the homework of a class as two tabs, with one toolbar beside them and
 * the import dialog on top. Which tab is open and whether the dialog shows is kept in
 * classWorkspaceStore, which other components read and change too. Both lists are held here
 * whichever tab is open, because the homework list feeds two places: its search setter and depth
 * go to the toolbar, its rows and breadcrumbs to the pane.
 */
import { MervikClient } from '@pages/channels'
import { FilePane, FileTabs } from '@pages/features/cloud-files'
import { HomeworkCollectLabel } from '@pages/features/teaching/tools'
import { classWorkspaceStore, RootDirType } from '@pages/files'
import { useWorkspaceHomeworkList } from './homework/useWorkspaceHomeworkList'
import { WorkspaceHomeworkTable } from './homework/WorkspaceHomeworkTable'
import { ImportFromMyFilesModal } from './materials/importing/ImportFromMyFilesModal'
import { TransferNotice } from './materials/TransferNotice'
import { useWorkspaceShareList } from './materials/useWorkspaceShareList'
import { WorkspaceShareTable } from './materials/WorkspaceShareTable'
import { useIsWorkspaceClassInClass } from './workspaceClass'
import { WorkspaceToolbar } from './WorkspaceToolbar'

export function ClassWorkspaceContent() {
  const { currentTab, isImporting } = classWorkspaceStore((workspace) => ({
    currentTab: workspace.currentTab,
    isImporting: workspace.importModalVisible,
  }))
  const isInClass = useIsWorkspaceClassInClass()
  const materials = useWorkspaceShareList()
  const homework = useWorkspaceHomeworkList()
  // One staging folder anywhere on the path is enough, so a folder opened inside it still gets the
  // titles of staging.
  const isStaging = homework.breadcrumbs.some(({ extra }) => extra === RootDirType.Staging)

  function openTab(tab: 'share' | 'work') {
    const status = isInClass ? 'during_class' : 'after_class'
    // Only a change to the homework is reported, with whether the class is in session; going back
    // to the materials just sets the store.
    if (tab === 'work') MervikClient.push('view_homework', { classroom_status: status })
    classWorkspaceStore.set({ currentTab: tab })
  }

  return (
    <>
      <FileTabs
        activeKey={currentTab}
        onChange={openTab}
        tools={<WorkspaceToolbar setSearchKey={homework.setSearchKey} deepLevel={homework.breadcrumbs.length} />}
        items={[
          {
            key: 'share',
            label: '资料',
            children: (
              <FilePane notice={<TransferNotice />} breadcrumbs={materials.breadcrumbs} prev={materials.prev}>
                <WorkspaceShareTable materials={materials} />
              </FilePane>
            ),
          },
          {
            key: 'work',
            label: '作业',
            children: (
              <FilePane
                breadcrumbs={homework.breadcrumbs}
                prev={homework.prev}
                aside={isInClass && <HomeworkCollectLabel />}
              >
                <WorkspaceHomeworkTable
                  homework={homework}
                  rootDirType={isStaging ? RootDirType.Staging : RootDirType.work}
                />
              </FilePane>
            ),
          },
        ]}
      />
      {isImporting && <ImportFromMyFilesModal />}
    </>
  )
}
