/*
 * Puts the tools of the tab that classWorkspaceStore names beside the collect button, which
 * appears while the class is in session.
 */
import { HomeworkCollectButton } from '@pages/features/teaching/tools'
import { classWorkspaceStore } from '@pages/files'
import { Space } from '@pages/ui-kit'
import { HomeworkToolbar, type HomeworkToolbarProps } from './homework/HomeworkToolbar'
import { WorkspaceShareToolbar } from './materials/WorkspaceShareToolbar'
import { useIsWorkspaceClassInClass } from './workspaceClass'

/** The tools of the open tab. Homework can be collected from both. */
export function WorkspaceToolbar(props: HomeworkToolbarProps) {
  // The homework props are handed on unchanged, and have no effect while the materials are open.
  const currentTab = classWorkspaceStore((workspace) => workspace.currentTab)
  const isInClass = useIsWorkspaceClassInClass()
  return (
    <Space size={16}>
      {currentTab === 'share' ? <WorkspaceShareToolbar /> : <HomeworkToolbar {...props} />}
      {isInClass && <HomeworkCollectButton origin="workspace" />}
    </Space>
  )
}
