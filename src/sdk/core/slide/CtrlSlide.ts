/*
 * Wraps the data of one slide and offers named operations on it: properties, element order, size,
 * position, note and slots. Reads and writes go straight to the shared `SlideData`, so nothing is
 * cached here. Lists are replaced by new ones instead of being changed in place. The two slot
 * managers work on the same data object and take over the calls about slots.
 */
import type { Point, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import type { ModelSlot, ModelSlotHandle, SlotComponent, UtilSlot, UtilSlotHandle } from '../../kernel/ids/slots'
import { changeArrayOrder } from '../../kernel/utils/changeArrayOrder'
import { backgroundCreator } from '../../model/brushes'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'
import { SlotManager } from '../stage/SlotManager'
import { UtilSlotManager } from '../stage/UtilSlotManager'
import type { Background, SlideData, ThemeForSlide } from './SlideData'

export interface SlideProperty {
  property: string
  /**
   * Its shape depends on `property`: a brush for `background`, an object with `themeId` for
   * `theme`, one with `ticks` for `duration`.
   */
  value: any
}

/** A slide as the property panel reads it. */
export interface SlideEditableProperty {
  background?: { color?: string; source?: string }
  theme?: ThemeForSlide
  slideName?: string
}

/** The one way to change a slide. */
export class CtrlSlide {
  // The names cross over: `utilSlot` keeps the field `slots`, `ctrlSlot` the field `utilSlot`.
  private ctrlSlot: UtilSlotManager
  private utilSlot: SlotManager

  constructor(private data: SlideData) {
    this.ctrlSlot = new UtilSlotManager(data)
    this.utilSlot = new SlotManager(data)
  }

  hasIndependentBackground(): boolean {
    return this.data.get('_isBackgroundAlone') ?? false
  }

  setSlideTheme(themeId: number) {
    // Undefined, NaN and fractions such as 2.5 are ignored, and the former theme stays.
    if (Number.isInteger(themeId)) this.data.set('themeForSlide', { _type: 'Theme', themeId })
  }

  /** A brush of the picture, else of the colour. The slide stays as it is. */
  createBackground(color?: string, sourceUrl?: string): Promise<Background> {
    return backgroundCreator(color, sourceUrl)
  }

  setEditableProperty(properties: readonly SlideProperty[]) {
    // Applied in order, so the last entry wins when a name occurs twice. A theme needs an object
    // as its value, because `themeId` is read from it without a check; transition and duration
    // accept undefined and then leave the slide as it is.
    for (const { property, value } of properties) {
      if (property === 'background') this.data.set('background', value)
      else if (property === 'theme') this.setSlideTheme(value.themeId)
      else if (property === 'transitionKey') this.setSlideTransitionKey(value)
      else if (property === 'duration') this.setSlideDuration(value)
      else if (property === 'slideName') this.data.set('slideName', value)
    }
  }

  getEditableProperty(names: readonly string[]): SlideEditableProperty {
    const properties: SlideEditableProperty = {}
    for (const name of names) {
      if (name === 'background') {
        const { color, source } = this.data.getIn('background')
        // The first address that is not empty counts. `||` rather than `??` matters here, since an
        // empty string must not hide the next one.
        properties.background = { color, source: source?.httpUrl || source?.originUrl || source?.url }
      } else if (name === 'theme') properties.theme = this.data.get('themeForSlide')
      else if (name === 'slideName') properties.slideName = this.data.get('slideName')
    }
    return properties
  }

  /** Moves the elements up by `offset` places; an infinite one takes them to the top or the bottom. */
  changeElementOrder(ids: readonly string[], offset: number) {
    // The end of the list is the top. With `a b c d`, moving `a` and `c` by 1 gives `b a d c`.
    this.data.set('elements', changeArrayOrder(this.elementIds, ids, offset))
  }

  addElements(ids: readonly string[]) {
    // New elements go on top. The ids are not compared with those present, so a repeated one would
    // be listed twice.
    this.data.set('elements', [...this.elementIds, ...ids])
  }

  addUtilSlot(component: SlotComponent, props?: object, type?: string): UtilSlotHandle {
    return this.ctrlSlot.addUtilSlot(component, props, type)
  }

  getSlots(): UtilSlot[] {
    return this.ctrlSlot.getSlots()
  }

  addSlot(slotId: string, initData: SaveRecord, component: ComponentDescriptor): ModelSlotHandle {
    return this.utilSlot.addUtilSlot({ slotId, initData, component })
  }

  getAllSlots(): ModelSlot[] {
    return this.utilSlot.getAllSlots()
  }

  /** In the page, in pixels; the corner until the view has reported it. */
  getSlidePosition(): Point {
    return { x: this.data.get('offsetX') ?? 0, y: this.data.get('offsetY') ?? 0 }
  }

  setSlidePosition({ x, y }: Point) {
    this.data.set('offsetX', x)
    this.data.set('offsetY', y)
  }

  getElementIds(): string[] {
    // A copy, so that callers can sort or change it without touching the stored order.
    return [...this.elementIds]
  }

  private get elementIds(): readonly string[] {
    return this.data.getIn('elements') ?? []
  }

  /** `width` in pixels. */
  setDisplayWidth(width: number) {
    // A slide 1280 wide shown at 960 pixels gets 0.75. The slide's width has to be set and not
    // zero; `setSlideSize` does not work the ratio out again.
    this.data.set('scaleRatio', width / this.data.get('width'))
  }

  getScaleRatio(): number {
    return this.data.get('scaleRatio')
  }

  getSlideSize(): Size {
    return this.data.getSome(['width', 'height'])
  }

  setSlideSize({ width, height }: Size) {
    this.data.set('width', width)
    this.data.set('height', height)
  }

  isKeepIndependentSize(): boolean {
    return this.data.get('keepIndependentSize') ?? false
  }

  getSlideIdInSaveInfo(): string {
    return this.data.get('id')
  }

  getAspectRatio(): number {
    return this.data.get('width') / this.data.get('height')
  }

  getExtensions(): string[] {
    return this.data.get('extensions')
  }

  addExtensions(ids: readonly string[]) {
    // Unlike the elements, the extensions have no empty list to fall back on, so the field must
    // hold one before this is called.
    this.data.set('extensions', [...this.getExtensions(), ...ids])
  }

  deleteElements(ids: readonly string[]) {
    // A set keeps the lookup quick for long lists. Ids that the slide doesn't have are ignored,
    // and repeated ones all go.
    const deleted = new Set(ids)
    this.data.set(
      'elements',
      this.elementIds.filter((id) => !deleted.has(id)),
    )
  }

  /** Only these are hidden afterwards. */
  hideElementsByIds(ids: string[]) {
    // The list replaces the former one: hiding `a` and then `b` leaves `a` visible.
    if (Array.isArray(ids)) this.data.set('hiddenElements', ids)
  }

  showAllElements() {
    this.data.set('hiddenElements', [])
  }

  /** Has the views drawn again. */
  forceUpdate() {
    // The value differs from the one before on each call, so it counts as a change though no
    // content did: an unset counter becomes 2, then 3.
    this.data.set('forceUpdateCounter', (this.data.get('forceUpdateCounter') ?? 1) + 1)
  }

  setSlideTransitionKey(key: string | undefined) {
    // Undefined means no change, but an empty string is stored.
    if (key !== undefined) this.data.set('transitionKey', key)
  }

  setSlideDuration(duration: { ticks: number } | undefined) {
    // Just the number is kept: `{ ticks: 20 }` is stored as 20, so the field can't be passed back
    // in as it is read.
    if (duration !== undefined) this.data.set('duration', duration.ticks)
  }

  getSlideNote(): string {
    // A slide without a note reads as an empty text.
    return this.data.getIn('slideNote')?.text ?? ''
  }

  setSlideNote(text: string) {
    // Other values leave the note alone, while an empty string passes and replaces it.
    if (typeof text !== 'string') return
    const note = richTextSaveInfoCreator({
      text: text.replaceAll('\r\n', '\n'),
      sizeToContent: SizeToContentForText.Height,
      fontSize: 12,
      lineSpace: 11.2,
      fontFamily: 'Microsoft YaHei',
      foreground: 'rgb(102, 102, 102)',
      background: 'rgba(255, 255, 255, 0)',
    })
    // `_type` comes after the spread so that the record is a note, whatever type the rich text
    // brought along.
    this.data.set('slideNote', { ...note, _type: 'Note' })
  }
}
