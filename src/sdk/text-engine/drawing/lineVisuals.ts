import { cssFontFamily } from '../fonts/cssFontFamily'
import { glyphSpacing } from '../fonts/glyphSpacing'
import {
  newLayoutId,
  type ExtensionCharVisual,
  type LineCharVisual,
  type LineRenderData,
  type UnderlineRenderData,
} from '../layout/lineRecords'
import { LineRun } from '../layout/LineRun'
import { EditorDefaults } from '../values/constants'
import type { Rect } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'
import { createCharBoxes } from './createCharBoxes'
import { fillRun } from './fillRun'
import { applyStyle, createElement, createSvgElement, elementMaker, type StyleProperties } from './pageElements'

const { DefaultBrush, Layer } = EditorDefaults

const wholeLine = { position: 'absolute', left: '0px', top: '0px', width: '100%', height: '100%' }
const makeLineContainer = elementMaker({ position: 'absolute', 'white-space': 'nowrap' }, 'line-container')
const makeTextContainer = elementMaker({ ...wholeLine, ...glyphSpacing }, 'text-container')

/** Ready elements for runs, by their formatting as drawn. */
const readyRuns = new WeakMap<RunProperty, HTMLElement>()

/**
 * The elements of one line. They are complete from the start and never drawn again; who keeps the line moves its
 * `Container`.
 */
export abstract class LineVisualBase {
  readonly Id = newLayoutId()
  readonly Container = makeLineContainer()
  readonly LineRenderData: LineRenderData
  readonly DebuggerContainer: SVGSVGElement | null = null
  StartArrangeOffset = 0
  Width = 0
  Height = 0
  IsAlive = true

  constructor(lineRenderData: LineRenderData, isDebugger = false) {
    this.LineRenderData = lineRenderData
    if (isDebugger) {
      this.DebuggerContainer = createSvgElement('svg', { ...wholeLine, right: '0px', background: 'transparent' })
      this.DebuggerContainer.setAttribute('class', 'debugger-container')
      this.Container.style.background = 'rgba(200,200,200,0.5)'
      this.Container.append(this.DebuggerContainer)
    }
    this.RenderTextNormal()
    this.RenderUnderline()
    this.RenderTextEffect()
  }

  Clear() {
    this.IsAlive = false
  }

  protected abstract get isHorizontal(): boolean
  /** How the char boxes of a run follow each other. */
  protected abstract getRunStyle(run: LineRun): StyleProperties
  /** The ends of a stroke and its thickness. */
  protected abstract getStroke(bounds: Rect): { from: [number, number]; to: [number, number]; thickness: number }

  /** Runs with effects show the elements of their effects instead. */
  private RenderTextNormal() {
    const container = makeTextContainer()
    for (const part of this.LineRenderData.Parts) {
      if (!(part instanceof LineRun)) container.append(placeView(part))
      else if (!part.RunProperty.EffectsArgs.Any()) container.append(this.createRun(part))
    }
    this.Container.append(container)
  }

  private createRun(run: LineRun): HTMLElement {
    const { RunProperty: runProperty, Bounds, Index, Chars } = run
    let ready = readyRuns.get(runProperty)
    if (!ready) readyRuns.set(runProperty, (ready = createElement('div', getTextStyle(runProperty))))
    const element = ready.cloneNode() as HTMLElement
    applyStyle(element, { left: `${Bounds.X}px`, top: `${Bounds.Y}px`, ...this.getRunStyle(run) })
    // Some fonts join their letters that way.
    if (run.IsJoined) element.style.fontVariantLigatures = 'normal'
    // Turned text reaches out of its box, which must begin where the text does.
    if (run.IsRightToLeft && this.isHorizontal) element.style.direction = 'rtl'
    if (this.isHorizontal) fillRun(element, run)
    else element.append(...createCharBoxes(run, false))
    if (this.DebuggerContainer) {
      for (const char of this.LineRenderData.CharVisuals.skip(Index).take(Chars.length)) this.RenderDebugger(char)
    }
    return element
  }

  private RenderUnderline() {
    const { Underlines, UnderlineEffectVisuals } = this.LineRenderData
    if (!Underlines.any()) return

    // Without a position of its own: the strokes are placed in the line's container.
    const container = createElement('div', { left: '0px', top: '0px', width: '100%', height: '100%' })
    container.className = 'underline-container'
    const isPlain = ({ isInput, containsEffects }: UnderlineRenderData) => isInput || !containsEffects
    container.append(...Underlines.where(isPlain).select((underline) => this.createStroke(underline)))
    container.append(...UnderlineEffectVisuals)
    this.Container.append(container)
  }

  private RenderTextEffect() {
    const { EffectCharVisuals } = this.LineRenderData
    if (!EffectCharVisuals.any()) return
    const container = createElement('div', wholeLine, 'effect-container')
    container.append(...EffectCharVisuals)
    this.Container.append(container)
  }

  private createStroke({ UnderlineBounds: bounds, Foreground, Opacity, DashStyle }: UnderlineRenderData): SVGElement {
    const { from, to, thickness } = this.getStroke(bounds)
    // Over the background of the text.
    const look = { position: 'absolute', 'z-index': Layer.Normal, opacity: Opacity ?? 1 }
    const svg = createSvgElement('svg', { ...look, ...getPlace(bounds) })
    const line = createSvgElement(
      'line',
      {
        'stroke-width': `${thickness}px`,
        ...(Foreground.Type === 'ColorBrush' && { stroke: Foreground.Color }),
      },
      {
        x1: from[0],
        y1: from[1],
        x2: to[0],
        y2: to[1],
        ...(DashStyle && { 'stroke-dasharray': DashStyle.dashes.join(), 'stroke-dashoffset': DashStyle.offset }),
      },
    )
    svg.append(line)
    return svg
  }

  RenderDebugger({ Bounds: { X, Y, Width, Height } }: LineCharVisual) {
    const box = { x: X, y: Y, width: Width, height: Height }
    const look = { stroke: '#000000', fill: 'rgba(200,200,200,0.5)', opacity: 0.3 }
    this.DebuggerContainer?.append(createSvgElement('rect', {}, { ...box, ...look }))
  }
}

/** From left to right. */
export class LineVisualHorizontal extends LineVisualBase {
  constructor(lineRenderData: LineRenderData, isDebugger = false) {
    super(lineRenderData, isDebugger)
    // The text layer takes the indent off the width.
    applyStyle(this.Container, { height: `${lineRenderData.Height}px`, width: '100%' })
  }

  protected get isHorizontal() {
    return true
  }

  protected getRunStyle({ Bounds }: LineRun) {
    return { width: `${Bounds.Width}px`, 'line-height': `${Bounds.Height}px` }
  }

  protected getStroke({ Width, Height }: Rect) {
    return { from: [0, Height / 2] as [number, number], to: [Width, Height / 2] as [number, number], thickness: Height }
  }
}

/** From top to bottom. Some chars stand upright, others lie on their side. */
export class LineVisualVertical extends LineVisualBase {
  constructor(lineRenderData: LineRenderData, isDebugger = false) {
    super(lineRenderData, isDebugger)
    const { Width, Height } = lineRenderData
    applyStyle(this.Container, { width: `${Height}px`, height: `${Width}px` })
  }

  protected get isHorizontal() {
    return false
  }

  protected getRunStyle({ Bounds }: LineRun) {
    return { 'flex-direction': 'column', 'line-height': `${Bounds.Width}px` }
  }

  protected getStroke({ Width, Height }: Rect) {
    return { from: [Width / 2, 0] as [number, number], to: [Width / 2, Height] as [number, number], thickness: Width }
  }
}

function getTextStyle(runProperty: RunProperty): StyleProperties {
  const { FontVariants, FontSize, FontFamily, FontWeight, FontStyle, Foreground, Opacity, Background } = runProperty
  return {
    display: 'flex',
    position: 'absolute',
    'white-space': 'pre',
    'word-break': 'keep-all',
    'z-index': Layer.Normal,
    'font-size': `${FontVariants === 'Normal' ? FontSize : FontSize / 2}px`,
    color: Foreground.Type === 'ColorBrush' ? Foreground.Color : DefaultBrush,
    'font-family': cssFontFamily(FontFamily),
    'font-weight': FontWeight,
    'font-style': FontStyle,
    opacity: Opacity,
    ...(Background && { 'background-color': Background }),
  }
}

const getPlace = ({ X, Y, Width, Height }: Rect): StyleProperties => ({
  left: `${X}px`,
  top: `${Y}px`,
  width: `${Width}px`,
  height: `${Height}px`,
})

function placeView({ View, Bounds }: ExtensionCharVisual): HTMLElement {
  applyStyle(View, { position: 'absolute', ...getPlace(Bounds), 'z-index': Layer.Normal })
  return View
}
