import { omit, pickBy } from 'lodash-es'
import type { ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { ContextMenuMergeStrategy } from '../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../editing/context-menu/editMenuItems'
import { recordStep } from '../../editing/history/recordStep'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import { CtrlElement } from '../../model/CtrlElement'
import { linkSharedRecordings } from '../pinyin/linkSharedRecordings'
import { CELL_HEIGHT, CELL_WIDTH } from './cardSize'
import type { HanziCardData } from './HanziCardModel'
import { hanziEventBus } from './hanziEventBus'
import { hanziLogger } from './hanziLogger'
import { getHanziInfo } from './lookup/getHanziInfo'
import { buildHanziPronounceList } from './lookup/readings'
import { isLookedUp, type HanziInfo } from './records/HanziInfo'

/** Left free beside a card that has been moved back onto the slide. */
const SLIDE_MARGIN = 10

/** The height tells how large a card is drawn; its width follows from its cells, whatever is stored. */
export function fitToCells(card: SaveRecord): SaveRecord {
  return { ...card, width: (card.height / CELL_HEIGHT) * CELL_WIDTH * card.hanziList.length }
}

export class HanziCardController extends CtrlElement<HanziCardData> {
  private isCompleting = false

  getEditableProperty() {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData(fitToCells(record))
  }

  /** While a cell has the caret, the menu offers nothing but what belongs there. */
  getContextMenuConfiguration(): ContextMenuConfiguration | undefined {
    if (!this.data.getIn('isEdit')) return undefined
    return {
      mergeStrategy: ContextMenuMergeStrategy.override,
      contextMenu: [
        { ...editMenuItems.paste, key: 'custom-paste', groupOrder: 200, onClick: () => this.triggerCustomPaste() },
      ],
    }
  }

  private async triggerCustomPaste() {
    try {
      const text = await navigator.clipboard.readText()
      if (text) hanziEventBus.hanziCustomPasteEvent.fire(text)
    } catch (error) {
      hanziLogger().error('Failed to read clipboard contents: ', error)
    }
  }

  /** How much larger than it is laid out the card is drawn. */
  getScaleRatio(): number {
    return this.data.get('height') / CELL_HEIGHT
  }

  /** The card keeps its scale and grows with its cells. */
  updateHanziList(hanziList: HanziInfo[]) {
    recordStep(() => {
      this.updateWidth(this.getScaleRatio() * CELL_WIDTH * hanziList.length)
      this.data.set('hanziList', hanziList)
    })
    void this.updatePronounceList()
  }

  updatePinyin(index: number, pinyin: string) {
    recordStep(() => this.data.setIn(['hanziList', index, 'pinyin'], pinyin))
  }

  /** Nobody can drag a card back while a courseware is played, so there it stays on the slide. */
  private updateWidth(width: number) {
    const { elementService, slideService, configService } = serviceAccessor
    const id = this.data.getId()
    const { x, y, height } = elementService.getPositionInfo(id)
    elementService.updateSize(id, { width, height })
    const slideWidth = slideService.getSize().width
    if (x + width > slideWidth && !configService.isEditMode())
      elementService.updatePosition(id, { x: slideWidth - width - SLIDE_MARGIN, y })
  }

  /** Looks up what coursewares don't store of their characters. */
  async initHanziList() {
    const cells = this.data.getIn('hanziList')
    if (this.isCompleting || cells.every(isLookedUp)) return
    this.isCompleting = true
    const found = await getHanziInfo(cells.map(({ hanzi }) => hanzi).join('')).catch((error: unknown) => {
      hanziLogger().error('The characters of a card could not be looked up. Open the courseware again to retry.', error)
      return []
    })
    this.isCompleting = false
    // The cells may have changed in the meantime.
    const hanziList = this.data.getIn('hanziList').map((cell): HanziInfo => {
      const info = found.find(({ hanzi }) => hanzi === cell.hanzi)
      return isLookedUp(cell) ? cell : { ...cell, order: [], ...info, ...pickBy(cell, hasContent) }
    })
    this.data.set('hanziList', hanziList, { UNSAFE_STATE_REVERSIBLE: false })
    await this.updatePronounceList()
  }

  /** The recordings come later than the step that has the characters, and so belong to none. */
  [AFTER_UNDO_REDO]() {
    void this.updatePronounceList()
  }

  private async updatePronounceList() {
    const [first] = this.data.getIn('hanziList')
    const pronounceList = await linkSharedRecordings(buildHanziPronounceList(first?.pinyinList ?? []))
    // Another first character has a list of its own by now.
    if (this.data.getIn('hanziList')[0]?.hanzi === first?.hanzi) this.data.set('pronounceList', pronounceList)
  }
}

const hasContent = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value))
