import { Confirm, type ConfirmProps } from '@pages/ui-kit'

/** Asks before an action. The dialog stays until the action has ended. */
export function confirmAction(question: Pick<ConfirmProps, 'title' | 'content'>, action: () => Promise<unknown>) {
  async function run() {
    try {
      await action()
    } catch {
      // What asks the cloud tells the teacher itself when it fails.
    }
  }
  Confirm.info({ ...question, okText: '确 定', cancelText: '取 消', onOk: run })
}
