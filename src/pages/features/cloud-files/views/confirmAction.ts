import { Confirm, type ConfirmProps } from '@pages/ui-kit'

/** Asks before an action. The dialog stays until the action has ended; a second click doesn't begin it again. */
export function confirmAction(question: Pick<ConfirmProps, 'title' | 'content'>, action: () => Promise<unknown>) {
  let running: Promise<unknown> | undefined
  async function run() {
    try {
      await action()
    } catch {
      // What asks the cloud tells the teacher itself when it fails.
    }
  }
  Confirm.info({ ...question, okText: '确 定', cancelText: '取 消', onOk: () => (running ??= run()) })
}
