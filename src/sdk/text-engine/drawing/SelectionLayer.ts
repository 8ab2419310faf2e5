import type { DocumentManager } from '../editing/DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { OptimizeRects } from '../layout/documentBounds'
import type { List } from '../values/collections'
import { engineOs } from '../values/engineOs'
import { DocumentManagerEvent, KnownLayer, RenderManagerEvent } from '../values/enums'
import type { Rect } from '../values/geometry'
import { LayerBase } from './LayerBase'
import { createElement, createSvgElement, type StyleProperties } from './pageElements'

const selectionColour = '#0078D7'
const selectionLook = {
  width: '100%',
  height: '100%',
  fill: selectionColour,
  stroke: selectionColour,
  opacity: 0.5,
  overflow: 'hidden',
}

/** The selected text. Touch devices also get a handle at either end. */
export class SelectionLayer extends LayerBase {
  private readonly documentManager: DocumentManager
  private readonly renderManager: RenderManager
  private rects?: SVGSVGElement
  private readonly handles?: HTMLElement
  private isCleanPending = false

  constructor(documentManager: DocumentManager, renderManager: RenderManager) {
    super(KnownLayer.Selection, 'selection-layer')
    this.documentManager = documentManager
    this.renderManager = renderManager
    if (engineOs.isMobile) {
      this.handles = createElement('div', {}, 'selection-caret-container')
      this.Container.append(this.handles)
    }
    this.initEvent()
  }

  initEvent() {
    this.renderManager.on(RenderManagerEvent.RenderCompleted, this.handleRenderCompleted)
    this.documentManager.on(DocumentManagerEvent.SelectionChanged, this.handleSelectionChanged)
  }

  removeEvent() {
    this.renderManager.remove(RenderManagerEvent.RenderCompleted, this.handleRenderCompleted)
    this.renderManager.remove(RenderManagerEvent.RenderCompleted, this.handlePendingClean)
    this.documentManager.remove(DocumentManagerEvent.SelectionChanged, this.handleSelectionChanged)
  }

  RefreshSelection() {
    this.CleanSelection()
    this.BuildSelectionVisual()
  }

  CleanSelection() {
    this.rects?.remove()
    this.handles?.replaceChildren()
  }

  BuildSelectionVisual() {
    const { Selection } = this.documentManager
    if (Selection.IsEmpty) return

    // Few texts of a page have a selection, and an empty drawing costs time in each.
    this.rects = createSvgElement('svg', {}, selectionLook)
    this.Container.prepend(this.rects)
    const rects = OptimizeRects(this.renderManager.GetLineBoundsBySegment(Selection.ToSegment()))
    for (const { X, Y, Width, Height } of rects) {
      this.rects.append(createSvgElement('rect', {}, { x: X, y: Y, width: Width, height: Height }))
    }
    if (this.handles && rects.any()) this.buildHandles(this.handles, rects)
  }

  private buildHandles(container: HTMLElement, rects: List<Rect>) {
    const { CurrentCaretOffset } = this.documentManager.CaretInfo
    const { Height } = this.renderManager.GetRunBoundsByCaretOffset(CurrentCaretOffset)
    const first = rects.first()
    const last = rects.last()
    container.append(
      createHandle(first.X, first.Y, Height, { top: '-8px' }),
      createHandle(last.Right, last.Y, Height, { bottom: '-8px' }),
    )
  }

  private readonly handleRenderCompleted = () => {
    if (!this.documentManager.Selection.IsEmpty) this.RefreshSelection()
  }

  private readonly handleSelectionChanged = () => {
    const { IsDocumentBuilding, Selection } = this.documentManager
    if (!IsDocumentBuilding) {
      this.RefreshSelection()
    } else if (Selection.IsEmpty && !this.isCleanPending) {
      // The old text is still on the page, and with it its selection.
      this.isCleanPending = true
      this.renderManager.on(RenderManagerEvent.RenderCompleted, this.handlePendingClean)
    }
  }

  private readonly handlePendingClean = () => {
    this.renderManager.remove(RenderManagerEvent.RenderCompleted, this.handlePendingClean)
    this.isCleanPending = false
    this.CleanSelection()
  }
}

function createHandle(x: number, y: number, height: number, dotEdge: StyleProperties): HTMLElement {
  const handle = createElement('div', {
    position: 'absolute',
    width: 0,
    height: `${height}px`,
    'border-width': '0 2px',
    'border-style': 'solid',
    'border-color': selectionColour,
    left: `${Math.max(x - 2, 0)}px`,
    top: `${y}px`,
  })
  handle.append(
    createElement('div', {
      width: '16px',
      height: '16px',
      'border-radius': '16px',
      position: 'absolute',
      left: '-8px',
      'background-color': selectionColour,
      ...dotEdge,
    }),
  )
  return handle
}
