import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ICrossSlideElementService } from '../../kernel/ids/ICrossSlideElementService'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { showAcrossSlides } from '../../ui/showAcrossSlides'
import { ClassroomTimer } from './ClassroomTimer'
import { TimerModal } from './TimerModal'

const TIMER_MODAL_ID = 'TIMER_MODAL_ID'

/** Shows the timer over the stage. It stays there from slide to slide. */
export function openTimer() {
  const crossSlideElements = orvuDepsContainer.get(ICrossSlideElementService)
  if (crossSlideElements.get(TIMER_MODAL_ID)) return
  const { stageService } = serviceAccessor
  const timer = new ClassroomTimer(stageService)
  const close = () => crossSlideElements.remove(TIMER_MODAL_ID)
  const resetting = stageService.onReset(close)

  // For hosts, which bind it to buttons of their own.
  const changeTransparentState = (event: Event) => {
    event.stopPropagation()
    timer.changeTransparentState()
  }
  Object.assign(window, { changeTransparentState })

  showAcrossSlides(TIMER_MODAL_ID, <TimerModal timer={timer} onClose={close} />, () => {
    Reflect.deleteProperty(window, 'changeTransparentState')
    resetting.dispose()
    timer.dispose()
  })
}

export const timerStageTool: StageToolSlotItem = {
  id: 'Timer',
  title: '计时',
  icon: <FontIcon name="tool-timer-32" />,
  onClick(context) {
    openTimer()
    context?.setVisibility(false)
  },
}
