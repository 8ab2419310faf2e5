import { Button } from 'antd'
import { TICKS } from '../animation/editAnimations'
import { recordStep } from '../../editing/history/recordStep'
import { host } from '../host'
import { choices, list, number, type Properties } from './formatControls'

const names: Record<string, string> = {
  '': '无',
  Fade: '淡入淡出',
  SlideTo: '推入',
  Circle: '圆形',
  LineReveal: '揭开',
  RandomizedLines: '随机线条',
  Dissolve: '溶解',
  Magic: '魔方',
}

/** Of the transitions that have variants, by the value that each has. */
const variants: Record<string, [value: string | number, name: string, picture: string][]> = {
  SlideTo: [
    ['SlideToLeft', '向左', '←'],
    ['SlideToRight', '向右', '→'],
    ['SlideToTop', '向上', '↑'],
    ['SlideToBottom', '向下', '↓'],
  ],
  Circle: [
    ['CircleIn', '向内', '向内'],
    ['CircleOut', '向外', '向外'],
  ],
  RandomizedLines: [
    [0, '水平', '水平'],
    [1, '垂直', '垂直'],
  ],
}

/** How the slide takes the place of the one before. */
export function TransitionSettings({ slideId }: { slideId: string }) {
  const { editor, animation } = host()
  const current = animation.getSlideAnimation(slideId)
  const { animationType, duration, orientation = variants[animationType]?.[0][0] } = current
  const values: Properties = { animationType, duration: duration || TICKS, orientation }

  const requestFor = (changed: Properties) => {
    const next = { ...values, ...changed } as { animationType: string; duration: number; orientation?: string | number }
    const options = variants[next.animationType]?.map(([value]) => value)
    const variant = options?.includes(next.orientation!) ? next.orientation : options?.[0]
    // The catalogue calls the variant of some "direction".
    const property = { duration: next.duration, ...(options && { orientation: variant, direction: variant }) }
    return { animationType: next.animationType, property }
  }
  const change = (changed: Properties) => {
    recordStep(() => void editor.animation.updateSlideAnimation({ slideId, ...requestFor(changed) }))
    animation.previewSlideAnimation()
  }
  return (
    <>
      <div role="group" aria-label="切换方式" className="workbench-field">
        方式
        {list(
          'animationType',
          Object.entries(names).map(([value, label]) => ({ value, label })),
        )({ values, change })}
      </div>
      {variants[animationType] && (
        <div role="group" aria-label="切换方向" className="workbench-field">
          方向
          {choices(
            variants[animationType].map(([value, name, picture]) => ({
              name,
              picture,
              format: { orientation: value },
            })),
          )({ values, change })}
        </div>
      )}
      {animationType && (
        <div role="group" aria-label="切换时长" className="workbench-field">
          时长
          {number('duration', { min: 0.1, max: 10, scale: 1 / TICKS, precision: 1, suffix: '秒' })({ values, change })}
        </div>
      )}
      <div className="workbench-field">
        <Button disabled={!animationType} onClick={() => animation.previewSlideAnimation()}>
          预览
        </Button>
        <Button onClick={() => recordStep(() => editor.animation.updateAllSlideAnimation(requestFor({})))}>
          应用到全部页面
        </Button>
      </div>
    </>
  )
}
