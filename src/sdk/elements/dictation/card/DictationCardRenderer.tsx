/*
 * Draws the dictation card in both of its renderings around a common face with the icon, title and
 * word count. The interactive renderer adds a button that opens the word check in edit mode and
 * starts the dictation otherwise, while the pure one puts a plain span in its place. In edit mode
 * the face shows the title editor instead of a fixed heading.
 */
import { useRef, type MouseEvent, type ReactNode } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { usePressShield } from '../../../ui/usePressShield'
import type { DictationCardModel } from '../DictationCardModel'
import { HeadphonesIcon } from '../dictationIcons'
import { openDictation } from '../play/openDictation'
import { handleCheckWords } from '../tool-page/handleCheckWords'
import { DictationTitleEditor } from './DictationTitleEditor'
import './dictationCard.css'

interface CardProps {
  model: DictationCardModel
}

/** The size for which the card is laid out. */
const LAYOUT = { width: 676, height: 108 }

const wordName = ({ isChinese }: DictationCardModel) => (isChinese ? '词语' : '单词')

export function DictationCardRenderer({ model }: CardProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  const selection = useService(ISelectionService)
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  // The browser counts quick clicks in detail: 1 for a single one, 2 for the second of a double
  // click, and 0 when the button is pressed from the keyboard, which therefore starts too.
  const start = ({ detail }: MouseEvent) => {
    // The second click of two would ask whether to end what the first one has begun.
    if (detail > 1) return
    // The selection is emptied before the dictation opens, so the card doesn't stay selected under
    // it.
    selection.setSelectedElementIds([])
    openDictation(model)
  }
  return (
    <DictationCardFace model={model}>
      <button
        ref={button}
        type="button"
        className="btn-start"
        data-orvu-cursor="pointer"
        onClick={isEditMode ? () => handleCheckWords(model) : start}
      >
        {isEditMode ? `查看${wordName(model)}` : '开始听写'}
      </button>
    </DictationCardFace>
  )
}

/** For thumbnails and previews. */
export function DictationCardPureRenderer({ model }: CardProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  return (
    <DictationCardFace model={model}>
      <span className="btn-start">{isEditMode ? '查看单词' : '开始听写'}</span>
    </DictationCardFace>
  )
}

function DictationCardFace({ model, children }: CardProps & { children: ReactNode }) {
  const isEditMode = useService(IConfigService).isEditMode()
  // The inner part keeps its layout size and is stretched on each axis by itself. A card of 338 by
  // 216 gets scale(0.5, 2), so its text is distorted rather than wrapped anew.
  const { width, height, title, count } = model.data.getSome(['width', 'height', 'title', 'count'])
  return (
    <div className="orvu__dictation-card" style={{ width, height }}>
      <div className="inner" style={{ transform: `scale(${width / LAYOUT.width}, ${height / LAYOUT.height})` }}>
        <span className="listen-icon">
          <HeadphonesIcon width={40} height={40} />
        </span>
        <div className="content">
          {isEditMode ? (
            <DictationTitleEditor title={title} model={model} />
          ) : (
            <h3 className="dictation-card-title">{title}</h3>
          )}
          <p>
            听写{wordName(model)}：{count}个
          </p>
        </div>
        {children}
      </div>
    </div>
  )
}
