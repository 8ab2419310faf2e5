import { useInsertionEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { updateBatcher } from '../../kernel/container/updateBatcher'
import { useService } from '../../kernel/di/useService'
import { elementEffectRegistry } from '../../kernel/effects/effectRegistries'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IModelService } from '../../kernel/ids/IModelService'
import type { ElementModel } from '../../model/ElementModel'
import { AnimationMarks, TriggerBadge, useMarks } from '../marks/AnimationMarks'
import type { AnimationPlayEntry } from '../queue/SlideAnimationCollection'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { drawnAfter, drawnAtFirst, isHiddenAtFirst } from './drawnAnimations'

const LONGEST_CLICK_MS = 200

/** Draws an element inside the effects of its animations, and starts by a click what the element triggers. */
export function ElementAnimationWrapper({ id, children }: { id: string; children?: ReactNode }) {
  const element = useService(IModelService).getModelSync(id)!
  const isEditing = useService(IConfigService).getEditMode() === 'edit'
  const marks = useMarks(element)
  const content = (
    <>
      {children}
      {marks.has('trigger') && <TriggerBadge />}
    </>
  )
  return (
    <>
      <AnimationMarks element={element} marks={marks} />
      {useDrawnAnimations(element).reduce<ReactNode>(
        (inner, { animationData, status, run }) => {
          const Effect = effectOf(animationData)
          return (
            <Effect key={animationData.id} animationData={animationData} status={status} run={run}>
              {inner}
            </Effect>
          )
        },
        isEditing ? content : <TriggerLayer element={element}>{content}</TriggerLayer>,
      )}
    </>
  )
}

/** Several types have no effect of their own. */
function effectOf({ type, category }: Animation) {
  const general = { Appearance: 'FadeIn', Disappearance: 'FadeOut', Emphasis: 'None' }[category ?? 'Emphasis']
  return (elementEffectRegistry[type] ?? elementEffectRegistry[general])!
}

function useDrawnAnimations(element: ElementModel) {
  const animationService = useService(IAnimationService)
  const [entries] = useState(() => animationService.getElementEntries(element))
  const [drawn, setDrawn] = useState(() => drawnAtFirst(entries))
  useInitialVisibility(element, entries)

  useLayoutEffect(() => {
    const subscription = animationService.onStatusChange((told) => {
      const own = told.filter(({ animationData }) => animationData.targetId === element.id)
      // Drawn together with the models: an element that an effect has moved must not show in its old place between.
      if (own.length > 0) updateBatcher.push(() => setDrawn((before) => drawnAfter(before, own)))
    })
    return () => subscription.dispose()
  }, [animationService, element])
  return drawn
}

/** Before it appears, an element doesn't react to the pointer either. Decided once for as long as the element lives. */
function useInitialVisibility({ id }: ElementModel, entries: readonly AnimationPlayEntry[]) {
  const elementService = useService(IElementService)
  const isDecided = useRef(false)
  // Before the element's container listens: nothing of it shows, so nothing has to be drawn again.
  useInsertionEffect(() => {
    isDecided.current = elementService.getHasInitElementShow(id)
    if (!isDecided.current) elementService.setHasInitElementShow(id, true)
  }, [elementService, id])
  useLayoutEffect(() => {
    const isHidden = isDecided.current ? undefined : isHiddenAtFirst(entries)
    if (isHidden !== undefined) elementService.setElementShow(id, !isHidden)
  }, [elementService, id, entries])
}

/** A long press drags or opens a menu. */
function TriggerLayer({ element, children }: { element: ElementModel; children?: ReactNode }) {
  const animationService = useService(IAnimationService)
  const pressedAt = useRef(0)
  return (
    <div
      className="orvu-effect"
      onPointerDown={() => (pressedAt.current = Date.now())}
      onClick={() => {
        if (Date.now() - pressedAt.current <= LONGEST_CLICK_MS) animationService.playTriggerAni(element.data.get('id'))
      }}
    >
      {children}
    </div>
  )
}
