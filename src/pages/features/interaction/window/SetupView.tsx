import { clamp } from 'lodash-es'
import { Button, SmallWindow, ToolIcon } from '@pages/ui-kit'
import { useCurrentWindow } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import type { DesktopCaptureFile } from '../desktopCaptureFile'
import { InteractionStore } from '../interactionStore'
import { maxOptions, minOptions, optionLetters } from '../optionLetters'
import { useInteractionActions } from '../useInteractionActions'
import { previewCapture } from './previewCapture'
import styles from './SetupView.module.css'
import view from './views.module.css'

/** The question is what stands on the teacher's screen; the teacher says how many options it has. */
export function SetupView() {
  const { extraState: capture } = useCurrentWindow<DesktopCaptureFile>()
  const { startInteraction, endInteraction } = useInteractionActions()
  return (
    <SmallWindow windowKey={WindowKey.interaction} title="答题互动" onClose={() => void endInteraction()}>
      <main className={view.view}>
        <div className={styles.heading}>
          <h2>题目</h2>
          <span className={styles.hint}>已为您截取当前屏幕的内容</span>
        </div>
        {capture && <CapturePicture capture={capture} />}
        <OptionCounter />
        <Button type="primary" className={view.mainButton} onClick={() => capture && void startInteraction(capture)}>
          开始答题
        </Button>
      </main>
    </SmallWindow>
  )
}

const CapturePicture = ({ capture }: { capture: DesktopCaptureFile }) => (
  <div className={styles.capture}>
    <img src={window.__shell?.fileAddress(capture.filePath)} alt="" />
    <Button className={styles.magnifier} title="查看大图" onClick={() => previewCapture(capture)}>
      <ToolIcon name="magnifying-glass-plus" />
    </Button>
  </div>
)

function OptionCounter() {
  const letters = InteractionStore(({ interactionInfo }) => interactionInfo?.options ?? [])
  const count = letters.length
  function change(by: number) {
    // The next click may come before this view is drawn again.
    const { interactionInfo, updateInteraction } = InteractionStore.get()
    const wanted = clamp((interactionInfo?.options.length ?? 0) + by, minOptions, maxOptions)
    updateInteraction({ options: optionLetters(wanted) })
  }
  return (
    <>
      <div className={styles.heading}>
        <h2>选项</h2>
        <div className={styles.counter}>
          <Button
            size="small"
            circle
            title="减少选项"
            icon={<ToolIcon name="minus" />}
            disabled={count === minOptions}
            onClick={() => change(-1)}
          />
          <output>{count}</output>
          <Button
            size="small"
            circle
            title="增加选项"
            icon={<ToolIcon name="plus" />}
            disabled={count === maxOptions}
            onClick={() => change(1)}
          />
        </div>
      </div>
      <ol className={styles.letters}>
        {letters.map((letter) => (
          <li key={letter}>{letter}</li>
        ))}
      </ol>
    </>
  )
}
