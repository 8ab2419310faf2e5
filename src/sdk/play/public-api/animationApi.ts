import { orvuDepsContainer } from '../../kernel/di/container'
import { IAnimationService, type TriggerPositions } from '../../kernel/ids/IAnimationService'
import { forward } from './forward'

export function createAnimationApi() {
  const animationService = orvuDepsContainer.get(IAnimationService)
  return {
    ...forward(animationService, [
      'onSwitchAniChange',
      'onElemTriggerAni',
      'playNext',
      'playPrev',
      'getNextPlayDone',
      'getPrevPlayDone',
      'getElementAnimationIndex',
      'getSwitchAnimationIndex',
    ]),
    gotoSwitchAni: ({ index }: { index: number }) => animationService.gotoSwitchAni(index),
    gotoElementAni: ({ index }: { index: TriggerPositions }) => animationService.gotoElementAni(index),
  }
}
