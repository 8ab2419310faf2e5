/*
 * Turns the mouse and touch events of the editor's container into caret positions and selections.
 * A press commits the open composition and then places the caret, extends the selection or selects
 * everything; the moves after it stretch the selection once the pointer has left the point of the
 * press. While a touch is under way, mouse presses are ignored. The listeners are attached on
 * construction and stay until `unRegisterEvent` is called.
 */
import type { TextArea } from './TextArea'
import { CaretOffset, Selection } from '../text/offsets'
import { engineOs } from '../values/engineOs'
import { Point } from '../values/geometry'
import { SelectOperator } from './SelectOperator'

/**
 * Compared with `buttons`, a bit mask of all that is held, so 3, primary and secondary together,
 * does not count. The next one is compared with `button`, the number of the single button that
 * changed.
 */
const primaryButtonOnly = 1
const secondaryButton = 2

/** Places the caret and selects by mouse and touch, while the text is being edited. Points are px of the editor. */
export class PointerHandler {
  private readonly textArea: TextArea
  /**
   * Lasts from a press to the next blur, not to the release of the button.
   */
  private isMousePressed = false
  private isTouchStarted = false
  /**
   * The end of the selection that the touch took hold of. Undefined when it began elsewhere.
   */
  private grabbedHandle?: 'start' | 'end'
  private pressPoint?: Point

  constructor(textArea: TextArea) {
    this.textArea = textArea
    this.RegisterEvent()
  }

  RegisterEvent() {
    this.forEachListener((...listener) => this.textArea.Container.addEventListener(...listener))
  }

  unRegisterEvent() {
    this.forEachListener((...listener) => this.textArea.Container.removeEventListener(...listener))
  }

  /**
   * Adding and removing share this list because a listener is removed only by the same function
   * object and the same capture flag. The handlers are arrow functions in fields for that reason
   * too: each stays one object, bound to this instance.
   */
  private forEachListener(action: (event: string, listener: EventListener, isCapturing: boolean) => void) {
    action('mousedown', this.handleMouseDown as EventListener, false)
    action('mousemove', this.handleMouseMove as EventListener, false)
    action('mouseup', this.handleMouseUp, false)
    action('touchstart', this.handleTouchStart as EventListener, true)
    action('touchmove', this.handleTouchMove as EventListener, true)
    action('touchend', this.handleTouchEnd, true)
    // Blur does not bubble, so it takes a capturing listener to hear it from an element inside the
    // container.
    action('blur', this.handleBlur, true)
    action('focus', this.handleFocus, false)
  }

  SetCurrentCaretOffset(caret: CaretOffset) {
    if (!caret.Equals(CaretOffset.Invalid)) this.textArea.DocumentManager.CaretInfo.CurrentCaretOffset = caret
  }

  private readonly handleMouseDown = (event: MouseEvent) => {
    const { textArea } = this
    if (this.isTouchStarted || !textArea.IsEditable) return
    if (event.button === secondaryButton) return consume(event)

    this.isMousePressed = true
    // Comes before the point is turned into an offset, so that the offset counts the text as the
    // commit leaves it.
    textArea.CommitComposition()
    const point = new Point(event.offsetX, event.offsetY)
    this.pressPoint = point
    if (event.shiftKey) {
      textArea.EnterEdit()
      // With a selection that started at 2, a Shift click at 9 selects from 2 to 9; with none, the
      // caret is the anchor.
      const anchor = SelectOperator.GetStartOffset(textArea)
      textArea.DocumentManager.Select(new Selection(anchor, this.getCaretAt(point)))
    } else if (event.detail > 1) {
      textArea.DocumentManager.SelectAll()
    } else {
      textArea.EnterEdit()
      this.placeCaret(point)
    }
  }

  private readonly handleMouseMove = (event: MouseEvent) => {
    if (event.buttons !== primaryButtonOnly || event.detail > 1 || !this.isEditing) return
    event.stopPropagation()
    const point = new Point(event.offsetX, event.offsetY)
    if (this.hasLeftPressPoint(point)) this.textArea.UpdateSelection(point.X, point.Y)
  }

  private readonly handleMouseUp = () => {
    this.isTouchStarted = false
  }

  private readonly handleTouchStart = (event: TouchEvent) => {
    if (event.touches.length !== 1 || !this.isEditing) return
    // Preventing the default also keeps the browser from sending mouse events for this touch.
    consume(event)
    const point = this.getTouchPoint(event)
    this.pressPoint = point
    this.isTouchStarted = true
    this.textArea.CommitComposition()
    this.textArea.EnterEdit()
    // The handle is looked for first, since placing the caret clears the selection whose ends are
    // compared.
    this.grabbedHandle = this.findHandle(this.getCaretAt(point))
    if (!this.grabbedHandle) this.placeCaret(point)
  }

  private readonly handleTouchMove = (event: TouchEvent) => {
    if (!this.isEditing) return
    event.stopPropagation()
    const point = this.getTouchPoint(event)
    if (!this.hasLeftPressPoint(point)) return
    if (this.grabbedHandle) this.textArea.UpdateMobileSelection(point.X, point.Y, this.grabbedHandle === 'start')
    else this.textArea.UpdateSelection(point.X, point.Y)
  }

  private readonly handleTouchEnd = () => {
    this.grabbedHandle = undefined
    this.isTouchStarted = false
  }

  /** A press moves the focus to the overlay, which hands it back: for the input field nothing has happened. */
  private readonly handleBlur = (event: Event) => {
    if (this.isMousePressed) event.stopPropagation()
    this.isMousePressed = false
  }

  private readonly handleFocus = () => this.textArea.Focus()

  private get isEditing(): boolean {
    return this.textArea.IsEditable && this.textArea.HasFocus
  }

  /** Only touch devices show handles. */
  private findHandle({ Offset }: CaretOffset): 'start' | 'end' | undefined {
    const { IsEmpty, StartOffset, EndOffset } = this.textArea.DocumentManager.Selection
    if (!engineOs.isMobile || IsEmpty) return undefined
    if (Offset === StartOffset.Offset) return 'start'
    return Offset === EndOffset.Offset ? 'end' : undefined
  }

  private placeCaret(point: Point) {
    // Happens even when the point gives an invalid caret: the selection goes, the caret stays
    // where it was.
    this.textArea.DocumentManager.ClearSelection()
    this.SetCurrentCaretOffset(this.getCaretAt(point))
  }

  private getCaretAt(point: Point): CaretOffset {
    return this.textArea.RenderManager.GetCaretOffsetByPosition(point)
  }

  /** Browsers report moves that go nowhere. */
  private hasLeftPressPoint({ X, Y }: Point): boolean {
    return X !== this.pressPoint?.X || Y !== this.pressPoint?.Y
  }

  /** The editor may be shown smaller or larger than it is. */
  private getTouchPoint({ touches }: TouchEvent): Point {
    const { left, top, width } = this.textArea.Container.getBoundingClientRect()
    // An editor 400 wide that is shown 200 wide has a scale of 0.5, so a touch 50 px from its left
    // edge is at 100. The height is taken to be scaled like the width. The 1 avoids dividing by a
    // width of zero.
    const scale = width / Math.max(this.textArea.DocumentManager.EditorWidth, 1)
    return new Point((touches[0].clientX - left) / scale, (touches[0].clientY - top) / scale)
  }
}

function consume(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}
