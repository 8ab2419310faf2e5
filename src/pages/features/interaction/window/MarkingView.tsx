import { Button, joinClasses, showMessage, SmallWindow } from '@pages/ui-kit'
import { WindowKey } from '@shared/window-keys'
import type { InteractionInfo } from '../createInteractionState'
import { InteractionStore } from '../interactionStore'
import { toastTopPx, useInteractionActions } from '../useInteractionActions'
import styles from './MarkingView.module.css'
import view from './views.module.css'

/** The teacher says which options are right. */
export function MarkingView({ info: { options, answer = [] } }: { info: InteractionInfo }) {
  const { setAnswer } = useInteractionActions()
  const hasAnswer = answer.length > 0

  function toggle(letter: string) {
    const marked = answer.includes(letter) ? answer.filter((other) => other !== letter) : [...answer, letter]
    InteractionStore.get().updateInteraction({ answer: marked })
  }

  return (
    <SmallWindow windowKey={WindowKey.interaction} title="答题互动" canClose={false}>
      <main className={view.view}>
        <h2 className={styles.heading}>请选择正确的答案</h2>
        <div className={styles.options}>
          {options.map((letter) => (
            <button
              key={letter}
              type="button"
              className={joinClasses(styles.option, answer.includes(letter) && styles.marked)}
              aria-pressed={answer.includes(letter)}
              onClick={() => toggle(letter)}
            >
              {letter}
            </button>
          ))}
        </div>
        <div
          className={view.mainButton}
          onClick={() => !hasAnswer && showMessage({ msg: '请选择正确答案', top: toastTopPx })}
        >
          <Button type="primary" disabled={!hasAnswer} onClick={() => void setAnswer()}>
            统计结果
          </Button>
        </div>
      </main>
    </SmallWindow>
  )
}
