/*
 * Adds animations to the active elements of the current slide, and moves or removes existing ones.
 * `animate` makes one animation for each active element and then makes the new ones active, so
 * that moveActive can go on with them. host() is asked anew at each use, so the tools work on what
 * is active at that moment.
 */
import { recordStep } from '../../editing/history/recordStep'
import { host } from '../host'
import type { Tools } from './Tools'

const ONE_SECOND = 10_000_000

function animate(animationType: string, given: object = {}) {
  const { stage, editor, animation } = host()
  const slideId = stage.getCurrentSlideId()
  // `given` comes last, so it can add fields such as `path` or replace a default.
  const property = { duration: ONE_SECOND, delay: 0, repeatBehavior: 1, ...given }
  const animations = recordStep(() =>
    stage
      .getActElements()
      .map((elementId) => editor.animation.updateElementAnimation({ slideId, elementId, animationType, property })),
  )
  animation.setActAnimations(animations.map(({ id }) => id!))
}

/** Along a path that the user draws from the element on. */
function animateOnPath() {
  // The animation is made in the callback, for the elements that are active by then.
  host().editor.animation.createPathAnimation({ finishCallback: ({ path }) => animate('Curve', { path }) })
}

function removeAnimations() {
  const { stage, animation, editor } = host()
  const slideId = stage.getCurrentSlideId()
  // An update with an animation's id and an empty type is how it is removed.
  for (const elementId of stage.getActElements())
    for (const { id } of animation.getElementAnimations(elementId))
      editor.animation.updateElementAnimation({ slideId, elementId, animationType: '', property: { id } })
}

function moveActive(step: number) {
  const { animation, editor } = host()
  // Only the first active animation moves; with none active, nothing happens.
  const [animationId] = animation.getActAnimations()
  if (animationId) editor.animation.stepMoveAnimation({ animationId, step })
}

export const animationTools: Tools = {
  淡入: () => animate('FadeIn'),
  飞入: () => animate('TranslateIn', { orientation: 'LeftToRight' }),
  旋转: () => animate('RotationEmphasis', { end: 90 }),
  淡出: () => animate('FadeOut'),
  自定义路径: animateOnPath,
  选中的动画: { 提前: () => moveActive(-1), 延后: () => moveActive(1), 删除: removeAnimations },
  所有页面推入: () =>
    host().editor.animation.updateAllSlideAnimation({
      animationType: 'SlideTo',
      property: { duration: ONE_SECOND, orientation: 'SlideToLeft' },
    }),
  显示序号: () => host().animation.switchAnimationNumberMark(true),
  预览: () => host().animation.previewAllSwitchAnimation(),
}
