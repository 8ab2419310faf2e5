import { recordStep } from '../../editing/history/recordStep'
import { DisposableStore } from '../../kernel/base/Disposable'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { degree2Radians, originCoor2RotatedCoor, rotatedCoor2OriginCoor } from '../../kernel/utils/rotation'
import type { Rect, Size } from '../../kernel/base/PositionInfo'
import type { BusinessTextEditor } from '../../text-layer/BusinessTextEditor'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { DocumentManagerEvent, TextEditorEvent, type ArrangingType } from '../../text-engine/values/enums'
import { ValueChangeEventArgs } from '../../text-engine/values/events'
import type { Size as TextSize } from '../../text-engine/values/geometry'
import type { TextModel } from './TextModel'
import { textPadding } from './textRecords'

type Side = keyof Size
const editorSides = { width: 'Width', height: 'Height' } as const

const boxFields = ['x', 'y', 'width', 'height'] as const

const boxAround = ({ Width, Height }: TextSize): Size => ({
  width: Width + 2 * textPadding,
  height: Height + 2 * textPadding,
})

const larger = (a: Size, b: Size): Size => ({
  width: Math.max(a.width, b.width),
  height: Math.max(a.height, b.height),
})

const isSameSize = (a: Size, b: Size) => a.width === b.width && a.height === b.height

/**
 * Keeps a text box and its text in step: the box follows the text while it is edited, and the text the box when the user
 * resizes that. `SizeToContent` says which sides follow: with "Manual" the box only grows, and with "Height" it is always
 * as high as its lines, or for columns as wide. `along` is the side that the lines run along.
 */
export class EditTextSizeHelper {
  private readonly disposables = new DisposableStore()
  private sizeBeforeResize?: Size
  /** The lines have been turned, and the box not yet. */
  private isTurning = false
  private boxBeforeComposition?: Rect
  /** The text's size from before the formats that are only tried. */
  private sizeBeforePreview?: TextSize

  constructor(
    private textEditor: BusinessTextEditor,
    private model: TextModel,
  ) {}

  registerTextEditorEvent() {
    const { elementService } = serviceAccessor
    this.textEditor.on(DocumentManagerEvent.DocumentChanging, this.recordComposedBox)
    this.textEditor.on(TextEditorEvent.ArrangingTypeChanged, this.handleTurn)
    this.textEditor.on(TextEditorEvent.DocumentSizeChangedEvent, this.followText)
    this.textEditor.on(TextEditorEvent.RenderCompletedEvent, this.ensureEnoughBounds)
    this.disposables.add(
      elementService.onBeforeElementResize(({ id }) => {
        if (id === this.model.id) this.sizeBeforeResize = this.size
      }),
    )
    this.disposables.add(
      elementService.onElementResize(({ id }) => {
        if (id === this.model.id) this.finishResize()
      }),
    )
  }

  unRegisterTextEditorEvent() {
    this.textEditor.remove(DocumentManagerEvent.DocumentChanging, this.recordComposedBox)
    this.textEditor.remove(TextEditorEvent.ArrangingTypeChanged, this.handleTurn)
    this.textEditor.remove(TextEditorEvent.DocumentSizeChangedEvent, this.followText)
    this.textEditor.remove(TextEditorEvent.RenderCompletedEvent, this.ensureEnoughBounds)
    this.disposables.dispose()
  }

  private get size(): Size {
    return this.model.data.getSome(['width', 'height'])
  }

  private get sides(): { along: Side; across: Side } {
    return this.textEditor.ArrangingType === 'Horizontal'
      ? { along: 'width', across: 'height' }
      : { along: 'height', across: 'width' }
  }

  private readonly handleTurn = ({ OldValue, Value }: ValueChangeEventArgs<ArrangingType>) => {
    // Between the two upright directions the lines stay as they are.
    if (OldValue !== 'Horizontal' && Value !== 'Horizontal') return
    const { Width, Height, IsInitializing } = this.textEditor
    const isFromModel = IsInitializing || textEditorManager.getTextEditorState(this.model.id)?.isChangeFromModel
    if (Width && Height && !isFromModel) this.isTurning = true
  }

  // The box follows the text

  private get isPreview(): boolean {
    return textEditorManager.getTextEditorState(this.model.id)?.isPreviewMode ?? false
  }

  private readonly followText = ({ OldValue, Value }: ValueChangeEventArgs<TextSize | undefined>) => {
    const { textEditor } = this
    if (this.isPreview) {
      this.sizeBeforePreview ??= OldValue
      return
    }
    const text = boxAround(Value!)
    const present = this.isTurning ? this.turnedSize(text) : this.size
    this.isTurning = false

    const { along, across } = this.sides
    const hasText = textEditor.CharCount > 0 || along === 'height'
    if (textEditor.SizeToContent === 'Manual' && OldValue?.Width && OldValue.Height && hasText) {
      if (text[across] > present[across]) textEditor.SizeToContent = 'Height'
      if (text[along] > present[along]) this.raiseEditorSize(text[along] - 2 * textPadding)
    }
    this.raiseEditorSize(textEditor.RenderManager.CalculateDocumentMinWidth())
    this.resizeBox(this.boxFor(text, present))
  }

  private turnedSize(text: Size): Size {
    const { width, height } = this.size
    return ['Width', 'WidthAndHeight'].includes(this.textEditor.SizeToContent) ? text : { width: height, height: width }
  }

  private boxFor(text: Size, present: Size): Size {
    const { along } = this.sides
    switch (this.textEditor.SizeToContent) {
      case 'Height':
        return { ...text, [along]: Math.max(present[along], text[along]) }
      case 'WidthAndHeight':
        return text
      default:
        return present
    }
  }

  private raiseEditorSize(lineLength: number) {
    const { textEditor, sides } = this
    const raise = (side: Side, least: number) => {
      const name = editorSides[side]
      if (textEditor[name] < least) textEditor[name] = least
    }
    raise(sides.along, lineLength)
    raise(sides.across, textEditor.RenderManager.CalculateDocumentMinHeight())
  }

  /** Not while the user drags a handle. */
  private readonly ensureEnoughBounds = (text: TextSize) => {
    if (this.isPreview) return
    const before = this.sizeBeforePreview
    this.sizeBeforePreview = undefined
    const { DocumentSize } = this.textEditor
    // What was tried has been chosen.
    if (before && !before.Equals(DocumentSize)) this.followText(new ValueChangeEventArgs(before, DocumentSize))
    if (!this.sizeBeforeResize) this.resizeBox(larger(this.size, boxAround(text)))
  }

  /** What a composition made of the box belongs to the step of the composed text, which begins now. */
  private readonly recordComposedBox = () => {
    const before = this.boxBeforeComposition
    if (!before) return
    this.boxBeforeComposition = undefined
    const { data } = this.model
    const after = data.getSome(boxFields)
    serviceAccessor.historyService.doWithNotRecordAction(() => data.merge(before))
    data.merge(after)
  }

  /** The corner where the text begins keeps its place, also in a box that is turned. */
  private resizeBox(size: Size) {
    const { id, data, ctrlElement } = this.model
    const { x, y, width, height, rotation } = data.getSome(['x', 'y', 'width', 'height', 'rotation'])
    if (isSameSize(size, { width, height })) return
    if (this.textEditor.IsInputMethodMode) this.boxBeforeComposition ??= { x, y, width, height }
    if (rotation) {
      const radians = degree2Radians(rotation)
      const corner = originCoor2RotatedCoor(x, y, width, height, radians)
      ctrlElement.updatePosition(rotatedCoor2OriginCoor(corner.x, corner.y, size.width, size.height, radians))
    }
    serviceAccessor.elementService.updateSize(id, size, { emitBeforeResize: false, emitResize: false })
  }

  // The text follows the box

  private finishResize() {
    const before = this.sizeBeforeResize
    this.sizeBeforeResize = undefined
    if (before && !isSameSize(before, this.size)) recordStep(() => this.fitTextToBox(before))
  }

  private fitTextToBox(before: Size) {
    const { textEditor, model, size } = this
    const { along, across } = this.sides
    const { textWidth, textHeight } = textEditor.resize(size.width, size.height, textPadding)
    const followedText = ['Height', 'WidthAndHeight'].includes(textEditor.SizeToContent)
    const isOnlyLonger = followedText && size[across] === before[across]
    textEditor.SizeToContent = isOnlyLonger ? 'Height' : 'Manual'
    // Drawn with one new side only, the text would have the box grow around the old length of the other.
    textEditor.CanForceRedraw = false
    if (!isOnlyLonger || along === 'width') textEditor.Width = textWidth
    if (!isOnlyLonger || along === 'height') textEditor.Height = textHeight
    textEditor.CanForceRedraw = true
    textEditor.ForceRedraw()
    this.ensureEnoughBounds(textEditor.DocumentSize!)
    model.data.set('richText', textEditor.GetBusinessRichText())
    model.ctrlElement.ctrlTextMask.updateOutlines()
  }
}
