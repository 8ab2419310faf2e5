import { useMemo } from 'react'
import { PictureElementBehavior } from '../elements/picture/PictureElementBehavior'
import { ShapeElementBehavior } from '../elements/shape/editing/ShapeElementBehavior'
import { IOrvuV2SDK, type OrvuV2SdkAdapter } from '../host-interface/OrvuV2SdkAdapter'
import { orvuDepsContainer } from '../kernel/di/container'
import { IArrangementService } from '../kernel/ids/IArrangementService'

const ONE_SECOND = 10_000_000

function animate(host: OrvuV2SdkAdapter, animationType: string, given: object = {}) {
  const slideId = host.stage.getCurrentSlideId()
  const property = { duration: ONE_SECOND, delay: 0, repeatBehavior: 1, ...given }
  host.startRecord()
  const animations = host.stage
    .getActElements()
    .map((elementId) => host.editor.animation.updateElementAnimation({ slideId, elementId, animationType, property }))
  host.endRecord()
  host.animation.setActAnimations(animations.map(({ id }) => id!))
}

function removeAnimations({ stage, animation, editor }: OrvuV2SdkAdapter) {
  const slideId = stage.getCurrentSlideId()
  for (const elementId of stage.getActElements())
    for (const { id } of animation.getElementAnimations(elementId))
      editor.animation.updateElementAnimation({ slideId, elementId, animationType: '', property: { id } })
}

function moveActive({ animation, editor }: OrvuV2SdkAdapter, step: number) {
  const [animationId] = animation.getActAnimations()
  if (animationId) editor.animation.stepMoveAnimation({ animationId, step })
}

const entries: Record<string, (host: OrvuV2SdkAdapter) => void> = {
  淡入: (host) => animate(host, 'FadeIn'),
  飞入: (host) => animate(host, 'TranslateIn', { orientation: 'LeftToRight' }),
  旋转: (host) => animate(host, 'RotationEmphasis', { end: 90 }),
  淡出: (host) => animate(host, 'FadeOut'),
  提前: (host) => moveActive(host, -1),
  延后: (host) => moveActive(host, 1),
  删除动画: removeAnimations,
  预览动画: ({ animation }) => animation.previewAllSwitchAnimation(),
  显示序号: ({ animation }) => animation.switchAnimationNumberMark(true),
  所有页面推入: ({ editor }) =>
    editor.animation.updateAllSlideAnimation({
      animationType: 'SlideTo',
      property: { duration: ONE_SECOND, orientation: 'SlideToLeft' },
    }),
  左右镜像: ({ editor }) => editor.element.Menu.horizontalMirror(),
  上下镜像: ({ editor }) => editor.element.Menu.verticalMirror(),
}

/** What a host of the older interface does with animations and mirror images. */
export function AnimationMenu() {
  const host = useMemo(() => {
    const arrangement = orvuDepsContainer.get(IArrangementService)
    arrangement.registerElementsBehavior('Shape', new ShapeElementBehavior())
    arrangement.registerElementsBehavior('Picture', PictureElementBehavior)
    return orvuDepsContainer.get(IOrvuV2SDK)
  }, [])
  return (
    <select aria-label="动画" value="" onChange={({ target }) => entries[target.value](host)}>
      <option value="">动画</option>
      {Object.keys(entries).map((name) => (
        <option key={name}>{name}</option>
      ))}
    </select>
  )
}
