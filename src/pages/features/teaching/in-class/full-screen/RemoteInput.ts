import { throttle } from 'lodash-es'
import type { Point } from '@pages/classroom'
import type { Rect } from '@pages/features/teaching/seating'

interface HeldKey {
  /** As the page names it, such as "a", "Enter" or "Shift". */
  key: string
  keyCode: number
}

type MouseButton = 'left' | 'middle' | 'right'

/** The teacher's mouse and keyboard on a student's computer. */
export interface RemoteInputMessage {
  /** Absent when a key was pressed or released; empty to let go of everything. */
  mouseEvent?: Partial<Record<MouseButton, boolean>> & {
    /** From 0 at the picture's left or top edge to 1 at the opposite one. */
    x?: number
    y?: number
    /** Positive when the wheel is turned away from the user. */
    wheel?: number
  }
  /** "key1" to "key6": the keys that are held now. */
  keyboardEvent: Record<string, HeldKey>
  students: { teachingDeviceUid: string }[]
}

type PointerInput = Pick<MouseEvent, 'clientX' | 'clientY' | 'button'>

const buttons: (MouseButton | undefined)[] = ['left', 'middle', 'right']
/** Held while other keys are typed, so their repeats must not take the places of those. */
const modifiers = ['Shift', 'Control', 'Alt', 'Meta']
const maxKeys = 6
const movePeriodMs = 100

/** Turns what the teacher does over the picture into messages for the student's computer. */
export class RemoteInput {
  private isActive = false
  private keys: HeldKey[] = []
  private readonly pressed = new Set<MouseButton>()
  private pointer: Point | undefined
  private readonly sendSoon: ReturnType<typeof throttle<(mouse: RemoteInputMessage['mouseEvent']) => void>>

  constructor(
    private readonly teachingDeviceUid: string,
    private readonly sendMessage: (message: RemoteInputMessage) => void,
    /** Where the picture is in the window. */
    private readonly picture: () => Rect,
  ) {
    this.sendSoon = throttle((mouse) => this.send(mouse), movePeriodMs)
  }

  activate() {
    this.isActive = true
  }

  /** The teacher works elsewhere: nothing stays pressed. */
  deactivate() {
    this.isActive = false
    this.reset()
  }

  reset() {
    this.sendSoon.cancel()
    this.keys = []
    this.pressed.clear()
    this.send({})
  }

  press({ clientX, clientY, button }: PointerInput) {
    const name = buttons[button]
    const place = this.placeOf({ x: clientX, y: clientY })
    if (!this.isActive || !name || !place) return
    this.pointer = { x: clientX, y: clientY }
    this.pressed.add(name)
    this.sendAtOnce({ [name]: true, ...place })
  }

  /** Beside the picture too, or the button would stay down over there. */
  release({ clientX, clientY, button }: PointerInput) {
    const name = buttons[button]
    if (!name || !this.pressed.delete(name)) return
    this.sendAtOnce({ ...this.nearestPlace({ x: clientX, y: clientY }), [name]: false })
  }

  move({ clientX, clientY }: PointerInput) {
    const place = this.placeOf({ x: clientX, y: clientY })
    if (!this.isActive || !place) return
    this.pointer = { x: clientX, y: clientY }
    this.sendSoon(place)
  }

  turn({ clientX, clientY, deltaY }: PointerInput & { deltaY: number }) {
    if (this.isActive && this.placeOf({ x: clientX, y: clientY })) this.sendSoon({ wheel: -deltaY })
  }

  keyDown({ key, keyCode, repeat }: HeldKey & { repeat: boolean }) {
    if (!this.isActive || !this.pointer || !this.placeOf(this.pointer)) return
    if (this.keys.length >= maxKeys || (repeat && modifiers.includes(key))) return
    this.keys.push({ key, keyCode })
    this.send()
  }

  keyUp({ keyCode }: HeldKey) {
    const held = this.keys.filter((one) => one.keyCode !== keyCode)
    if (!this.isActive || held.length === this.keys.length) return
    this.keys = held
    this.send()
  }

  /** What still waits would come after the button. */
  private sendAtOnce(mouse: RemoteInputMessage['mouseEvent']) {
    this.sendSoon.flush()
    this.send(mouse)
  }

  private send(mouseEvent?: RemoteInputMessage['mouseEvent']) {
    this.sendMessage({
      ...(mouseEvent && { mouseEvent }),
      keyboardEvent: Object.fromEntries(this.keys.map((key, index) => [`key${index + 1}`, key])),
      students: [{ teachingDeviceUid: this.teachingDeviceUid }],
    })
  }

  private placeOf(point: Point): Point | undefined {
    const { position, width, height } = this.picture()
    const [x, y] = [(point.x - position.x) / width, (point.y - position.y) / height]
    return x >= 0 && x <= 1 && y >= 0 && y <= 1 ? { x, y } : undefined
  }

  private nearestPlace(point: Point): Point {
    const { position, width, height } = this.picture()
    const clamp = (value: number) => Math.min(1, Math.max(0, value))
    return { x: clamp((point.x - position.x) / width), y: clamp((point.y - position.y) / height) }
  }
}
