/*
 * Asks whether a dictation in progress should be given up, with texts for two occasions. The
 * running player is paused through dictationEvents, not by a direct call, and onOk runs only on
 * the confirming button.
 */
import { Button } from 'antd'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { CustomerDialog } from '../../../ui/CustomerDialog'
import { PageDialog } from '../../../ui/tool-window/PageDialog'
import { dictationEvents } from '../dictationEvents'

const questions = {
  /** Another dictation is open. */
  NEW: { lines: ['正在听写中', '确定要关闭当前任务，打开新的听写？'], sureTxt: '确定' },
  /** The window is closed while words are read. */
  BREAKOFF: { lines: ['听写还未结束，确定要退出吗？', '现在退出不保存播放记录'], sureTxt: '退出' },
}

type DictationConfirmType = keyof typeof questions

const dialog = new PageDialog('dictation-confirmModal-id')

/** Pauses the dictation for the question. It stays paused when the teacher thinks better of it. */
export function confirmDictation(type: DictationConfirmType, onOk: () => void) {
  const { lines, sureTxt } = questions[type]
  // A reset of the stage withdraws the question without an answer. The arrow function puts off the
  // access to close, which is only defined below. Each way of closing disposes this subscription.
  const resetting = serviceAccessor.stageService.onReset(() => close())
  const close = () => {
    resetting.dispose()
    dialog.close()
  }
  dictationEvents.changeDictationStatus({ status: 'pause' })
  dialog.show(
    <CustomerDialog
      width={360}
      onClose={close}
      content={
        <div className="orvu__dictation-confirm">
          {lines.map((line) => (
            <p key={line}>{line}</p>
          ))}
        </div>
      }
      footer={
        <div className="orvu__dictation-confirm-answers">
          <Button onClick={close}>取消</Button>
          <Button
            type="primary"
            onClick={() => {
              // All questions share one dialog, so it closes first and can't take away something
              // that onOk shows in it.
              close()
              onOk()
            }}
          >
            {sureTxt}
          </Button>
        </div>
      }
    />,
  )
}
