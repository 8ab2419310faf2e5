import type { WorkspaceClass } from '@pages/classroom'
import type { GatewayClient } from '@pages/gateway'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { ConfirmProps, MessageOptions } from '@pages/ui-kit'
import { mainTabRoutes } from '@pages/ui-kit/mainTabRoutes'

export interface ClassListTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get'>
  gateway: Pick<GatewayClient, 'post' | 'delete'>
  /** Opens the folders of the class in the cloud files, or the page of all classes. */
  openWorkspace(classUid?: string): void
  ask(question: ConfirmProps): Promise<boolean>
  showMessage(message: MessageOptions): void
}

const classListUrl = '/quendal-gateway/custom/teaching/class/v1/class'

/** Changes which classes the teacher teaches. */
export function createClassListEdit({ store, gateway, openWorkspace, ask, showMessage }: ClassListTools) {
  let isSaving = false

  async function deleteClass(classUid: string): Promise<void> {
    const isConfirmed = await ask({
      title: '是否删除所选班级？',
      content: '删除班级后，将清除所选班级的所有下发文件，请谨慎操作。',
      okText: '确 定',
      cancelText: '取 消',
    })
    if (!isConfirmed) return
    try {
      await gateway.delete(`${classListUrl}/${classUid}`)
    } catch {
      return // The client has told the teacher.
    }
    showMessage({ msg: '删除成功', type: 'success' })
    const last = store.get().workspaceClasses.findLast((clazz) => clazz.classUid !== classUid)
    openWorkspace(last?.classUid)
    await store.get().fetchWorkspaceClasses()
  }

  async function saveClass(unitId: string, classes: WorkspaceClass[], onSaved: () => void): Promise<void> {
    if (isSaving) return
    isSaving = true
    const isFirstChoice = store.get().workspaceClasses.length === 0
    try {
      await gateway.post(classListUrl, { classUids: classes.map(({ classUid }) => classUid), unitId })
      showMessage({ msg: '更新班级成功', type: 'success' })
      onSaved()
      await store.get().fetchWorkspaceClasses()
      if (isFirstChoice) openFirstClass()
    } catch {
      showMessage({ msg: '更新班级失败', type: 'error' })
    } finally {
      isSaving = false
    }
  }

  /** Who adds classes from the cloud files wants to fill their folders. */
  function openFirstClass() {
    const { workspaceClasses, currentMainTabKey } = store.get()
    if (currentMainTabKey !== mainTabRoutes.file || workspaceClasses.length === 0) return
    // The tab knows the new classes by then.
    setTimeout(() => openWorkspace(workspaceClasses[0].classUid))
  }

  return { deleteClass, saveClass }
}
