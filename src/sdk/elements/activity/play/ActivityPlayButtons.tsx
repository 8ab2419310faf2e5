/*
 * Shows the buttons and the success message of an activity that is played, steered by the `status`
 * in its data. At FINISH the check button calls back to the owner of the activity. CORRECT brings
 * up the message, and the end of its animation writes AFTER_CORRECT, which keeps it shown. Without
 * `onCheck` neither the check button nor the message appears.
 */
import type { AnimationEvent } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import type { ActivityModel } from '../ActivityModel'
import './ActivityPlayButtons.css'

interface ActivityPlayButtonsProps {
  activity: ActivityModel
  onReset(): void
  /** Where it is left out, answers are judged at once. */
  onCheck?(): void
  /** The side on which the success stays shown. */
  side?: 'left' | 'right'
}

export function ActivityPlayButtons({
  activity: { data },
  onReset,
  onCheck,
  side = 'right',
}: ActivityPlayButtonsProps) {
  // Flags that are undefined count as true, so a button is hidden only once its flag has been
  // stored as off.
  const {
    status,
    finishResetBtnEnable: canReset = true,
    checkAnswerBtnEnable: canCheck = true,
  } = data.getSome(['status', 'finishResetBtnEnable', 'checkAnswerBtnEnable'])
  // Both states keep the same element mounted, so moving to AFTER_CORRECT only adds a class and
  // doesn't start the message anew.
  const isCorrect = status === 'CORRECT' || status === 'AFTER_CORRECT'
  return (
    <>
      {canReset && <ResetButton onClick={onReset} />}
      {onCheck && canCheck && status === 'FINISH' && <CheckAnswerButton onClick={onCheck} />}
      {onCheck && isCorrect && (
        <CorrectAnimation
          side={side}
          isAfter={status === 'AFTER_CORRECT'}
          onEnd={() => data.set('status', 'AFTER_CORRECT')}
        />
      )}
    </>
  )
}

export function ResetButton({ onClick }: { onClick(): void }) {
  return (
    <button type="button" className="reset-btn" aria-label="重新开始" title="重新开始" onClick={onClick}>
      <img src={sdkAssets.orvu_images_activity_Reset} alt="" draggable={false} />
    </button>
  )
}

function CheckAnswerButton({ onClick }: { onClick(): void }) {
  return (
    <button type="button" className="check-answer orvu_images_activity_CheckAnswerBackground" onClick={onClick}>
      检查答案
    </button>
  )
}

interface CorrectAnimationProps {
  side: 'left' | 'right'
  isAfter: boolean
  onEnd(): void
}

/** Comes up in the middle, then goes to its side and stays there. */
function CorrectAnimation({ side, isAfter, onEnd }: CorrectAnimationProps) {
  const handleAnimationEnd = ({ animationName }: AnimationEvent) => {
    // Other animations may end on this element first. The name must match the keyframes in the
    // stylesheet for either side, otherwise the status stays at CORRECT.
    if (animationName === 'zoomOutRight') onEnd()
  }
  return (
    <div
      className={`activity-correct activity-correct-${side} ${isAfter ? 'activity-correct-after' : ''}`}
      role="status"
      onAnimationEnd={handleAnimationEnd}
    >
      <img src={sdkAssets.orvu_images_activity_allTrueTips} alt="" draggable={false} />
      全部正确
    </div>
  )
}
