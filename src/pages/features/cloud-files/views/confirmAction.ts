import { Confirm, type ConfirmProps, showGeneralMessage } from '@pages/ui-kit'

/** Asks before an action. The dialog stays until the action has ended. */
export function confirmAction(question: Pick<ConfirmProps, 'title' | 'content'>, action: () => Promise<unknown>) {
  async function run() {
    try {
      await action()
    } catch {
      // What the cloud says about it is better.
      showGeneralMessage({ msg: '操作失败，请重试', type: 'error' })
    }
  }
  return Confirm.info({ ...question, okText: '确 定', cancelText: '取 消', onOk: run })
}

/** Asks before classes lose what they could see. */
export const confirmRecall = (recall: () => Promise<unknown>) =>
  confirmAction({ title: '确认回收已下发的资料？', content: '取消下发后，已下发至班级的资料将会被移除' }, recall)
