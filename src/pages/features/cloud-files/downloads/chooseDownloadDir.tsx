import { Confirm } from '@pages/ui-kit'
import { DownloadChoiceForm, isWholePath, type DownloadChoice, type DownloadItem } from './DownloadChoiceForm'

/** Until the page closes. */
let lastPath = ''

/** Asks where to put the files. Without an answer the promise stays open, and what wanted to download ends there. */
function ask(items: DownloadItem[], asksForDates: boolean) {
  return new Promise<DownloadChoice>((resolve) => {
    let choice: DownloadChoice = { path: '', dates: [] }
    const follow = (next: DownloadChoice) => {
      choice = next
      dialog.update({ okButtonProps: { disabled: !isWholePath(next.path) } })
    }
    const dialog = Confirm.info({
      title: '下载到',
      icon: null,
      content: <DownloadChoiceForm {...{ items, asksForDates, lastPath }} onChange={follow} />,
      okText: '确 定',
      cancelText: '取 消',
      okButtonProps: { disabled: true },
      onOk() {
        lastPath = choice.path
        resolve(choice)
      },
    })
  })
}

export const chooseDownloadDir = async (items: DownloadItem[]) => (await ask(items, false)).path

export const chooseDownloadDirAndDates = (items: DownloadItem[]) => ask(items, true)
