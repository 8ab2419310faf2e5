import type { DocumentManager } from './DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { CaretLayer } from '../drawing/CaretLayer'
import { CaretManager } from '../drawing/CaretManager'
import { applyStyle, createElement, elementMaker } from '../drawing/pageElements'
import { Selection } from '../text/offsets'
import { engineOs } from '../values/engineOs'
import { CaretInfoEvent, DocumentManagerEvent, TextAreaEvent } from '../values/enums'
import { BaseEventEmitter, ValueChangeEventArgs } from '../values/events'
import { Point } from '../values/geometry'
import { DeleteOperator } from './DeleteOperator'
import { InputHandler } from './InputHandler'
import { PointerHandler } from './PointerHandler'
import { SelectOperator } from './SelectOperator'

let lastId = 0

const focusWithinChanged = 'IsKeyboardFocusWithinChanged'

const fieldStyle = {
  position: 'absolute',
  width: '1px',
  height: '1px',
  'line-height': '1px',
  padding: 0,
  border: 'none',
  outline: 'none',
  resize: 'none',
  opacity: 0,
  'caret-color': 'transparent',
  'white-space': 'nowrap',
  overflow: 'hidden',
  'pointer-events': 'none',
}

const makeOverlay = elementMaker(
  {
    position: 'absolute',
    left: '0px',
    top: '0px',
    width: '100%',
    height: '100%',
    'z-index': 1,
    outline: 'none',
    background: 'transparent',
    'pointer-events': 'auto',
  },
  'text-area',
)

/**
 * The input side of one editor: an overlay that takes its pointer events, and a text field too small to see that takes
 * its keys. The field follows the caret, so that an input method opens its candidates there.
 */
export class TextArea extends BaseEventEmitter {
  readonly DocumentManager: DocumentManager
  readonly RenderManager: RenderManager
  readonly CaretLayer = new CaretLayer()
  readonly CaretManager: CaretManager
  /** The overlay. */
  readonly Container = makeOverlay()
  /** Compositions are ignored. */
  DisableInputMethod = false
  IsOnlyPastePlainText = false
  private isKeyboardFocusWithin = false
  private isInputMethodMode = false
  private isPreventFocusScroll: boolean
  private field?: HTMLTextAreaElement
  private inputHandler?: InputHandler
  private readonly pointerHandler: PointerHandler

  constructor(documentManager: DocumentManager, renderManager: RenderManager, preventFocusScroll = false) {
    super()
    this.DocumentManager = documentManager
    this.RenderManager = renderManager
    this.isPreventFocusScroll = preventFocusScroll
    this.CaretManager = new CaretManager(documentManager, renderManager, this.CaretLayer)
    this.on(focusWithinChanged, this.handleFocusWithinChanged)
    this.Container.id = `text-area-${++lastId}`
    this.Container.tabIndex = 0
    this.pointerHandler = new PointerHandler(this)
    this.initEvent()
  }

  /** The field that takes the keys. A page may have hundreds of texts, so only those get one that are edited. */
  get EditContainer(): HTMLTextAreaElement {
    if (!this.field) {
      this.field = createElement('textarea', fieldStyle)
      this.field.id = this.Container.id.replace('area', 'input')
      this.field.wrap = 'off'
      this.field.disabled = true
      this.Container.append(this.field)
      this.inputHandler = new InputHandler(this)
      this.placeField(this.field)
    }
    return this.field
  }

  initEvent() {
    const { CaretInfo } = this.DocumentManager
    CaretInfo.on(CaretInfoEvent.BoundsChanged, this.UpdateTextAreaPosition)
    CaretInfo.on(CaretInfoEvent.OffsetChanged, this.UpdateTextAreaPosition)
    this.DocumentManager.on(DocumentManagerEvent.ArrangingTypeChanged, this.handleArrangingTypeChanged)
  }

  removeEvent() {
    const { CaretInfo } = this.DocumentManager
    this.CaretManager.removeEvent()
    this.remove(focusWithinChanged, this.handleFocusWithinChanged)
    this.inputHandler?.unRegisterEvent()
    this.pointerHandler.unRegisterEvent()
    CaretInfo.remove(CaretInfoEvent.BoundsChanged, this.UpdateTextAreaPosition)
    CaretInfo.remove(CaretInfoEvent.OffsetChanged, this.UpdateTextAreaPosition)
    this.DocumentManager.remove(DocumentManagerEvent.ArrangingTypeChanged, this.handleArrangingTypeChanged)
  }

  get IsEditable(): boolean {
    return this.DocumentManager.IsEditable
  }
  set IsEditable(value: boolean) {
    this.DocumentManager.IsEditable = value
    if (this.field) this.field.disabled = !value
    this.updateCursor()
    if (value) this.emit(TextAreaEvent.GotFocus)
  }

  get IsKeyboardFocusWithinChanged(): boolean {
    return this.isKeyboardFocusWithin
  }
  set IsKeyboardFocusWithinChanged(value: boolean) {
    const old = this.isKeyboardFocusWithin
    this.isKeyboardFocusWithin = value
    if (old !== value) this.emit(focusWithinChanged, new ValueChangeEventArgs(old, value))
  }

  /** Whether the keys of the page come here. */
  get HasFocus(): boolean {
    const { activeElement } = this.Container.ownerDocument
    return activeElement === this.field || activeElement === this.Container
  }

  /** True while a composition stands in the text. */
  get IsInputMethodMode(): boolean {
    return this.isInputMethodMode
  }
  set IsInputMethodMode(value: boolean) {
    this.isInputMethodMode = value
    this.DocumentManager.IsInputMethodMode = value
  }

  /** Whether the page stays where it is when the text takes the focus. */
  get IsPreventFocusScroll(): boolean {
    return this.isPreventFocusScroll
  }
  set IsPreventFocusScroll(value: boolean) {
    // Owners hand on settings that may be missing.
    if (typeof value === 'boolean') this.isPreventFocusScroll = value
  }

  Focus() {
    this.EditContainer.disabled = false
    this.EditContainer.focus({ preventScroll: this.isPreventFocusScroll })
  }

  EnterEdit() {
    this.IsKeyboardFocusWithinChanged = true
    this.IsEditable = true
    this.CaretManager.Show()
    this.Focus()
  }

  /** Leaves a composition that is shown as if it had been finished. */
  CommitComposition() {
    this.inputHandler?.CommitComposition()
  }

  QuitEdit() {
    // The field loses the focus only later, when the owner has read the text.
    this.CommitComposition()
    this.IsKeyboardFocusWithinChanged = false
    this.IsEditable = false
    this.CaretManager.Hide()
    this.DocumentManager.ClearSelection()
  }

  /** Or the selection, if there is one. */
  DeleteChar(backward = true) {
    DeleteOperator.DeleteChar(this, backward)
  }

  readonly UpdateTextAreaPosition = () => {
    if (this.DocumentManager.IsDocumentBuilding || !this.RenderManager.Paragraphs.any()) return
    if (this.field) this.placeField(this.field)
    if (this.IsEditable) this.Focus()
  }

  private placeField(field: HTMLTextAreaElement) {
    const { CaretInfo, PropertyManager } = this.DocumentManager
    const { Left, Top, Height } = CaretInfo.Bounds
    const { FontSize, FontVariants } = PropertyManager.CurrentRunProperty
    applyStyle(field, {
      left: `${Left}px`,
      top: `${Top}px`,
      height: `${Height}px`,
      'line-height': `${Height}px`,
      'font-size': `${Math.round(FontVariants === 'Normal' ? FontSize : FontSize / 2)}px`,
    })
  }

  /** Selects from where the selection began to a point of the editor. */
  UpdateSelection(x: number, y: number) {
    this.DocumentManager.Select(new Selection(SelectOperator.GetStartOffset(this), this.getCaretAt(x, y)))
  }

  /** Moves one of the handles of a touch selection. It never passes the other one. */
  UpdateMobileSelection(x: number, y: number, isStartHandle: boolean) {
    if (!engineOs.isMobile) return
    const { StartOffset, EndOffset } = this.DocumentManager.Selection
    const caret = this.getCaretAt(x, y)
    if (isStartHandle ? caret.Offset >= EndOffset.Offset : caret.Offset <= StartOffset.Offset) return
    this.DocumentManager.Selection = isStartHandle ? new Selection(caret, EndOffset) : new Selection(StartOffset, caret)
    this.DocumentManager.CaretInfo.CurrentCaretOffset = caret.Clone()
  }

  private getCaretAt(x: number, y: number) {
    return this.RenderManager.GetCaretOffsetByPosition(new Point(x, y))
  }

  private updateCursor() {
    const isHorizontal = this.DocumentManager.ArrangingType === 'Horizontal'
    const textCursor = isHorizontal ? 'text' : 'vertical-text'
    this.Container.style.cursor = this.IsEditable ? textCursor : 'inherit'
  }

  private readonly handleArrangingTypeChanged = () => {
    if (this.IsEditable) this.updateCursor()
  }

  private readonly handleFocusWithinChanged = ({ Value }: ValueChangeEventArgs<boolean>) => {
    this.CaretManager.IsKeyboardFocusWithinChanged = Value
  }
}
