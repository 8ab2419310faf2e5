import { useEffect, useReducer } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import { useService } from '../../kernel/di/useService'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { ElementModel } from '../../model/ElementModel'
import type { Animation } from '../records/AnimationSaveInfoParser'
import './marks.css'
import { MotionPathPreview } from './MotionPathPreview'
import { useLatest } from './useLatest'

interface MarkProps {
  element: ElementModel
}

type Mark = 'number' | 'alias' | 'hovered' | 'trigger'

/** Most elements have none. */
export function useMarks({ id, data }: ElementModel): ReadonlySet<Mark> {
  const service = useService(IAnimationService)
  const marks = useLatest(service.animation.onMarksChange, () => {
    const { animation } = service
    const { elements = {} } = service.getElementAnimationCollection()
    const present: Record<Mark, boolean> = {
      number: animation.getIsShowAnimationNumberMark(),
      alias: animation.getIsShowAnimationAlias(),
      hovered: animation.getHoveredElementId() === id,
      trigger: !animation.getIsAnimationPreviewing() && Object.hasOwn(elements, data.get('id') ?? ''),
    }
    return Object.keys(present)
      .filter((mark) => present[mark as Mark])
      .join(' ')
  })
  return new Set(marks.split(' ') as Mark[])
}

/** What is shown around an element while its animations are edited. */
export function AnimationMarks({ element, marks }: MarkProps & { marks: ReadonlySet<Mark> }) {
  return (
    <>
      {marks.has('number') && <AnimationNumberMarks element={element} />}
      {marks.has('alias') && <AnimationAliasLabel element={element} />}
      {/* Around the element that the pointer would make a trigger. */}
      {marks.has('hovered') && <div className="orvu-animation-trigger-hover" />}
    </>
  )
}

/** A click on the element plays something. */
export function TriggerBadge() {
  return (
    <img
      className="orvu-animation-trigger-badge"
      src={sdkAssets.orvu_images_common_ic_hyperlink}
      alt="触发源"
      data-orvu-cursor="pointer"
    />
  )
}

const shiftOf = ({ data }: ElementModel) => {
  const { offsetX, offsetY } = data.getSome(['offsetX', 'offsetY'])
  return { transform: `translate(${offsetX ?? 0}px, ${offsetY ?? 0}px)` }
}

/** When each animation of the element plays: animations that start together share a number. */
function AnimationNumberMarks({ element }: MarkProps) {
  const animationService = useService(IAnimationService)
  const { animation: editorState } = animationService
  const animations = (element.data.getIn('animations') ?? []) as Animation[]
  const isOwn = (id: string) => animations.some((animation) => animation.id === id)
  const active = useLatest(editorState.onActAnimationsChange, () =>
    editorState.getActAnimations().filter(isOwn).join(' '),
  ).split(' ')

  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const subscription = animationService.onAnimationCollectionChange(redraw)
    return () => subscription.dispose()
  }, [animationService])

  const steps = animationService.getElementAnimationCollection().switch?.queue ?? []
  const groups = steps.flatMap(({ series }) => series)
  const textOf = ({ id, triggerSource }: Animation) =>
    triggerSource ? '★' : groups.findIndex((group) => group.some((animation) => animation.id === id)) + 1
  const marked = animations.toSorted((a, b) => a.number - b.number).filter(textOf)
  const path = animations.find(({ type }) => type === 'Line' || type === 'Curve')
  return (
    <>
      {path && active.includes(path.id) && <MotionPathPreview element={element} path={path.path} />}
      {marked.length > 0 && (
        <div className="orvu__animation-number-mark-container" style={shiftOf(element)}>
          {marked.map((animation) => (
            <div
              key={animation.id}
              className={`orvu__animation-number-mark ${active.includes(animation.id) ? 'orvu__actived' : ''}`}
              // The press itself may change the selection, and with it the active animations.
              onClick={() => editorState.setActiveAnimations([animation.id])}
            >
              {textOf(animation)}
            </div>
          ))}
        </div>
      )}
    </>
  )
}

function AnimationAliasLabel({ element }: MarkProps) {
  const { animation } = useService(IAnimationService)
  const selectionService = useService(ISelectionService)
  return (
    <div
      className="orvu-animation-alias"
      style={shiftOf(element)}
      onClick={() => selectionService.setSelectedElementIds([element.id])}
    >
      {animation.getElementAlias(element.id)}
    </div>
  )
}
