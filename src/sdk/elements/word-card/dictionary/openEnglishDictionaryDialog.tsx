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
      style={{ top: '30%' }}
      styles={{ container: { padding: 0 }, body: { padding: 0, overflow: 'hidden' } }}
      onCancel={close}
    >
      <EnglishDictionaryPanel {...options} onClose={close} />
    </BaseModal>,
  )
}
