/*
 * Draws an element's shadows as tinted, blurred copies of its children, and its reflection through
 * the browser's own mirroring. The effects are picked first, the element is measured once if there
 * are any, and each layer gets its effect together with that box. Shadow layers are memoised on
 * the effect and the element's look, so moving an element doesn't draw its copies again. The
 * copies are rendered inside the ShadowCopy provider, through which the children can tell that
 * they are copies.
 */
import { isEqual, omit } from 'lodash-es'
import { Fragment, memo, useContext, useMemo, type ReactNode } from 'react'
import tinycolor from 'tinycolor2'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { uuid } from '../../kernel/utils/uuid'
import type { DropShadow, Effect, PerspectiveShadow, Reflection } from '../../model/elementEffects'
import type { ElementModel } from '../../model/ElementModel'
import { angleToOffset, getPerspectiveShadowOffset, getPerspectiveShadowTransform } from '../../model/shadowGeometry'
import './ElementEffects.css'
import { ShadowCopy } from './ShadowCopy'

/** The upright box around the turned element; `o...` is the box before it is turned. */
interface EffectBoxInfo extends Rect {
  oX: number
  oY: number
  oWidth: number
  oHeight: number
  rotation: number
  /** All that the element holds but its place. A shadow is drawn again when any of it changes. */
  look: object
}

/** Draws the shadows and the reflection of what it holds. */
export function ElementEffects({ model, children }: { model: ElementModel; children?: ReactNode }) {
  const effects = visibleEffects(model)
  const box = effects.length > 0 ? effectBoxOf(model) : undefined
  // Only the first reflection is drawn. It holds the element itself, while each shadow adds a
  // copy, so the element appears once as itself either way.
  const reflection = effects.find((effect): effect is Reflection => effect._type === 'Reflection')
  return (
    <>
      {box && reflection ? (
        <ReflectionLayer effect={reflection} box={box}>
          {children}
        </ReflectionLayer>
      ) : (
        <Fragment key="element">{children}</Fragment>
      )}
      {box &&
        effects.map((effect, index) => {
          if (effect._type === 'DropShadow')
            return (
              <DropShadowLayer key={`${effect._type}${index}`} effect={effect} box={box}>
                {children}
              </DropShadowLayer>
            )
          if (effect._type === 'PerspectiveShadow')
            return (
              <PerspectiveShadowLayer key={`${effect._type}${index}`} effect={effect} box={box}>
                {children}
              </PerspectiveShadowLayer>
            )
          // A reflection has already been drawn around the element above.
          return null
        })}
    </>
  )
}

export const hasVisibleEffects = (model: ElementModel) => visibleEffects(model).length > 0

function visibleEffects({ data }: ElementModel): readonly Effect[] {
  // A mask without a clip hides the whole element.
  if (data.get('hasMask') && !data.get('maskClipPath')) return []
  // The style's effects win over the element's own. An empty list in the style wins too, since
  // only null and undefined are passed over.
  return data.getIn('style')?.effects ?? data.getIn('effects') ?? []
}

function effectBoxOf({ data, ctrlElement }: ElementModel): EffectBoxInfo {
  const info = ctrlElement.getPositionInfo()
  return {
    ...ctrlElement.getBoundingRect(info, false),
    oX: info.x,
    oY: info.y,
    oWidth: info.width,
    oHeight: info.height,
    rotation: info.rotation,
    look: omit(data.getData(), ['x', 'y']),
  }
}

interface ShadowProps<Shadow> {
  effect: Shadow
  box: EffectBoxInfo
  children?: ReactNode
}

/**
 * The children aren't compared, so new children alone don't update a shadow. A layer may rely only
 * on parts of the box that follow from the look, such as size and rotation; x and y can be out of
 * date.
 */
function looksTheSame<Shadow>(before: ShadowProps<Shadow>, after: ShadowProps<Shadow>) {
  return isEqual(before.effect, after.effect) && isEqual(before.box.look, after.box.look)
}

const DropShadowLayer = memo(function DropShadowLayer({ effect, box, children }: ShadowProps<DropShadow>) {
  const isComposited = useIsComposited()
  const filter = useShadowFilter(effect)
  const { angle, offset: distance, opacity } = effect
  // A full turn stands for a shadow all around the element.
  const isAround = angle === 360
  const offset: Point = isAround ? { x: 0, y: 0 } : angleToOffset(angle, distance)
  // All around the element, the distance goes into the size instead of an offset: a box 200 wide
  // with a distance of 10 is scaled by 210 / 200 = 1.05.
  const scale = `scale(${isAround ? (box.width + distance) / box.width : 1})`
  return (
    <>
      {filter.definition}
      <div
        className="orvu-shadow"
        style={{
          opacity,
          top: offset.y,
          left: offset.x,
          filter: filter.style,
          transform: isComposited ? `translate3d(0, 0, 0) ${scale}` : scale,
        }}
      >
        <ShadowCopy.Provider value>{children}</ShadowCopy.Provider>
      </div>
    </>
  )
}, looksTheSame)

const PerspectiveShadowLayer = memo(function PerspectiveShadowLayer({
  effect,
  box,
  children,
}: ShadowProps<PerspectiveShadow>) {
  const isComposited = useIsComposited()
  const filter = useShadowFilter(effect)
  // Measured on the box before it is turned, with the rotation as a value of its own. The
  // perspective transform sits on an inner element, so the filter outside works on the finished
  // shape and the blur isn't distorted with it.
  const offset = getPerspectiveShadowOffset(box.oWidth, box.oHeight, box.rotation, effect)
  return (
    <div className="orvu-perspective-shadow" style={{ width: box.oWidth, height: box.oHeight }}>
      {filter.definition}
      <div
        className="orvu-shadow"
        style={{
          opacity: effect.opacity,
          top: offset.y,
          left: offset.x,
          filter: filter.style,
          transform: isComposited ? 'translate3d(0, 0, 0)' : 'unset',
        }}
      >
        <div className="orvu-shadow-source" style={getPerspectiveShadowTransform(effect)}>
          <ShadowCopy.Provider value>{children}</ShadowCopy.Provider>
        </div>
      </div>
    </div>
  )
}, looksTheSame)

/** Whether shadows get a compositing layer of their own. Pictures of slides come out wrong with them. */
function useIsComposited() {
  const { isPure } = useContext(ContainerPureContext)
  return !isPure && !useService(IConfigService).disableComposite()
}

/** Paints every pixel in the shadow's colour and blurs the result. */
function useShadowFilter({ shadowBrush, blurRadius }: DropShadow | PerspectiveShadow) {
  const color = shadowBrush?.color
  return useMemo(() => {
    // The filter is found by its id in the whole page, so each shadow needs its own. Inside the
    // memo the id stays the same until the colour or the blur changes.
    const id = uuid()
    const { r, g, b, a } = tinycolor(color).toRgb()
    // The first three rows ignore the pixel's own colour and give a constant; the last multiplies
    // its alpha. For red at half opacity, an opaque pixel becomes red with alpha 0.5, and a
    // transparent one stays transparent.
    const values = `0 0 0 0 ${r / 255}  0 0 0 0 ${g / 255}  0 0 0 0 ${b / 255}  0 0 0 ${a} 0`
    // SVG filters calculate in linear RGB unless told otherwise, which would shift the shadow's
    // colour.
    const definition = (
      <svg
        className="orvu-shadow-filter"
        width="0"
        height="0"
        viewBox="0 0 150 500"
        preserveAspectRatio="xMidYMid meet"
      >
        <filter id={id} colorInterpolationFilters="sRGB">
          <feColorMatrix type="matrix" values={values} />
        </filter>
      </svg>
    )
    // Filters apply from left to right, so the blur softens the copy after it has been coloured. A
    // blurRadius of 20 gives 5px.
    return { definition, style: `url(#${id}) blur(${blurRadius / 4}px)` }
  }, [color, blurRadius])
}

/** The browser mirrors the box below itself. It is as large as the turned element, so that nothing is cut off. */
function ReflectionLayer({ effect, box, children }: ShadowProps<Reflection>) {
  // A box of 100 by 50 at 0, 0, turned by 90 degrees about its middle, has an upright box of 50 by
  // 100 at 25, -25. The offsets are then -25 and 25. The outer margins move by 25 and -25 and the
  // inner ones back again, so the element keeps its place.
  const offsetX = box.oX - box.x
  const offsetY = box.oY - box.y
  return (
    <div
      className="orvu-reflection"
      style={{
        width: 1.5 * box.width,
        height: box.height,
        marginLeft: -offsetX,
        marginTop: -offsetY,
        WebkitBoxReflect: reflectionStyle(effect),
      }}
    >
      <div className="orvu-reflection-source" style={{ marginLeft: offsetX, marginTop: offsetY }}>
        {children}
      </div>
    </div>
  )
}

export function reflectionStyle({ offsetY, opacity, opacityMask }: Reflection): string | undefined {
  const { startPoint, endPoint, gradientStops } = opacityMask ?? {}
  // Another kind of mask can't be drawn, and without one the text or picture shows alone.
  if (!gradientStops?.length || !startPoint || !endPoint) return undefined
  // Only the first two stops are used. A single stop serves as both ends, which gives an even
  // mask.
  const [first, second = first] = gradientStops.map(({ color, offset }) => {
    const parsed = tinycolor(color)
    // The effect's opacity is multiplied into the stop's own: alpha 0.8 at opacity 0.5 becomes
    // 0.4. An offset of 0.25 becomes 25%.
    return `${parsed.setAlpha(parsed.getAlpha() * opacity).toRgbString()} ${offset * 100}%`
  })
  const dx = endPoint.x - startPoint.x
  const dy = endPoint.y - startPoint.y
  // CSS counts gradient angles from straight up while y grows downwards, hence the minus. From 0,
  // 0 to 0, 1 this is acos(-1), or 180 degrees, so the stops run from top to bottom.
  const degrees = (Math.acos(-dy / Math.hypot(dx, dy)) * 180) / Math.PI
  return `below ${offsetY}px linear-gradient(${degrees}deg, ${first}, ${second})`
}
