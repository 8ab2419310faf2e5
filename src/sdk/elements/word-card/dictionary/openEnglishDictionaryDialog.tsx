import { uuid } from '../../../kernel/utils/uuid'
import { BaseModal } from '../../../ui/BaseModal'
import { PageDialog } from '../../../ui/tool-window/PageDialog'
import type { WordCardPayload } from '../wordContent'
import { EnglishDictionaryPanel } from './EnglishDictionaryPanel'

export interface EnglishDictionaryDialogOptions {
  title?: string
  /** Gives one word to `onInsertWord`. Otherwise cards are made, one after the other. */
  isAddMode?: boolean
  /** The dialog makes one card only. */
  closeAfterAdd?: boolean
  onInsertWordCard?(word: WordCardPayload): unknown
  onInsertWord?(word: WordCardPayload): unknown
  onCloseDialog?(): void
}

/** With a word in it, px. */
const FULL_HEIGHT = 438

const dialog = new PageDialog('orvu-english-dictionary')

export function openEnglishDictionaryDialog({ onCloseDialog, ...options }: EnglishDictionaryDialogOptions) {
  const close = () => {
    dialog.close()
    onCloseDialog?.()
  }
  dialog.show(
    <BaseModal
      key={uuid()}
      width={460}
      centered={false}
      // All of it stays in the window when a word has been found.
      style={{ top: `clamp(16px, 100vh - ${FULL_HEIGHT + 16}px, 30vh)` }}
      styles={{ container: { padding: 0 }, body: { padding: 0, overflow: 'hidden' } }}
      onCancel={close}
    >
      <EnglishDictionaryPanel {...options} onClose={close} />
    </BaseModal>,
  )
}
