import { useEffect, useLayoutEffect, useRef, type ComponentType, type CSSProperties, type ReactNode } from 'react'
import { ErrorBoundary } from 'react-error-boundary'
import type { Point } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IModelService } from '../../kernel/ids/IModelService'
import { errorClient } from '../../kernel/monitor/errorClient'
import type { ElementModel } from '../../model/ElementModel'
import { ElementEffects, hasVisibleEffects } from './ElementEffects'
import { HyperlinkBadge, useLinkClicks } from './ElementHyperlink'
import { ElementMaskLayer } from './ElementMaskLayer'
import './ElementWrapper.css'

interface LayerProps {
  model: ElementModel
  children?: ReactNode
}

export type ElementSlotView = ComponentType<{ id: string; children?: ReactNode }>

export interface ElementWrapperProps extends LayerProps {
  /** What the slide's services wrap around every element. */
  cmp?: ElementSlotView
  isHidden?: boolean
  id: string
}

/**
 * Gives an element its place, rotation, effects and cursor on the slide. The families draw an unturned box of the
 * element's size inside.
 */
export function ElementWrapper({ model, cmp: Slot, isHidden, children }: ElementWrapperProps) {
  const drawing = (
    <ElementEffects model={model}>
      <ElementTurnedBox model={model}>{children}</ElementTurnedBox>
    </ElementEffects>
  )
  // A broken element says so in its own place; the rest of the slide goes on.
  return (
    <ErrorBoundary
      key={model.id}
      fallback={<div className="orvu-element-error">{model.data.get('_type')}:渲染出错</div>}
      onError={(error) => errorClient()?.captureException(error)}
    >
      <ElementPositionBox model={model} isHidden={isHidden}>
        {Slot ? <Slot id={model.id}>{drawing}</Slot> : drawing}
      </ElementPositionBox>
    </ErrorBoundary>
  )
}

// Browsers draw a small box for the filter of a shadow that is only invisible, so it is transparent too.
const hidden: CSSProperties = { visibility: 'hidden', opacity: 0 }

function ElementPositionBox({ model, isHidden, children }: LayerProps & { isHidden?: boolean }) {
  const box = useRef<HTMLDivElement>(null)
  const { ctrlElement } = model

  // Drags and rotations write these styles past React, which would then take them for unchanged.
  useLayoutEffect(() => {
    if (!ctrlElement.getIsMoving()) putAt(box.current!, ctrlElement.getPositionInfo())
  })

  useEffect(() => {
    const moving = ctrlElement.onElementMoving(({ id, x, y }) => {
      if (id === model.id) putAt(box.current!, ctrlElement.getPositionInfo(), { x, y })
    })
    const rotating = ctrlElement.onElementRotating(({ id, x, y }) => {
      if (id === model.id) putAt(box.current!, { x, y })
    })
    return () => {
      moving.dispose()
      rotating.dispose()
    }
  }, [model, ctrlElement])

  const { width, height, isElementShow } = model.data.getSome(['width', 'height', 'isElementShow'])
  return (
    <div
      ref={box}
      className="orvu-element-position"
      style={{ width, height, pointerEvents: isElementShow ? 'auto' : 'none', ...(isHidden && hidden) }}
      {...useDebugAttributes(model)}
    >
      {children}
    </div>
  )
}

/**
 * Each transformed box costs the browser time whenever anything moves, so an element has a transform only while it is
 * dragged or for fractions, which `left` and `top` would round before the slide is scaled.
 */
function putAt({ style }: HTMLElement, { x, y }: Point, shift: Point = { x: 0, y: 0 }) {
  const [left, top] = [Math.floor(x), Math.floor(y)]
  const [dx, dy] = [x - left + shift.x, y - top + shift.y]
  style.left = `${left}px`
  style.top = `${top}px`
  style.transform = dx || dy ? `translate(${dx}px, ${dy}px)` : ''
}

function useDebugAttributes({ id }: ElementModel) {
  const isDebugging = useService(IConfigService).getDebug()
  const models = useService(IModelService)
  return isDebugging ? { 'data-element-id': id, 'data-saveinfo-id': models.getSaveInfoIdByModelId(id) } : {}
}

/** Turns the element, and names its cursor: the stage shows that of the nearest "data-orvu-cursor". */
function ElementTurnedBox({ model, children }: LayerProps) {
  const box = useRef<HTMLDivElement>(null)
  const { ctrlElement } = model

  useLayoutEffect(() => {
    const rotation = model.data.get('rotation')
    // Shadows lie behind the turned box, so they need one also when it isn't turned.
    box.current!.style.transform = rotation || hasVisibleEffects(model) ? `rotate(${rotation}deg)` : ''
  })

  useEffect(() => {
    const rotating = ctrlElement.onElementRotating(({ id, rotation }) => {
      if (id === model.id) box.current!.style.transform = `rotate(${rotation}deg)`
    })
    return () => rotating.dispose()
  }, [model, ctrlElement])

  return (
    <div ref={box} style={model.data.getSome(['width', 'height'])}>
      <div
        data-orvu-cursor={ctrlElement.getIsLocked() ? 'default' : 'move'}
        style={{ pointerEvents: ctrlElement.getElementConfig()?.customCursor ? 'none' : 'auto' }}
        {...useLinkClicks(model)}
      >
        <ElementMaskLayer model={model}>{children}</ElementMaskLayer>
        {model.integrationMap.hyperlink.hasHyperlinkOnElementModel() && <HyperlinkBadge model={model} />}
      </div>
    </div>
  )
}
