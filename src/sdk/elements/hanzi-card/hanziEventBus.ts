import { Emitter } from '../../kernel/base/Emitter'

const hanziCustomPasteEvent = new Emitter<string>()
const showPinyinListEvent = new Emitter()

/** Between all cards of the page. */
export const hanziEventBus = {
  hanziCustomPasteEvent,
  /** A text for the cell with the caret. */
  onHanziCustomPaste: hanziCustomPasteEvent.event,
  showPinyinListEvent,
  /** A list of readings is about to open. Only one is open at a time, and nothing is written meanwhile. */
  onShowPinyinList: showPinyinListEvent.event,
}
