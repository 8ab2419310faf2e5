/*
 * Shows the buttons for adding, editing and finishing below the content of a word card. Which ones
 * appear follows from the chosen content type, the editing state and whether a Chinese card still
 * lacks its word or meaning. Clicks go to the controller, or to `addContent` for new entries.
 */
import type { ComponentType, SVGProps } from 'react'
import { addContent } from '../content/addContent'
import type { WordElementProps } from '../content/WordElementModel'
import { AddIcon, EditIcon, FinishIcon } from '../../elementIcons'
import { EnglishWordContentType } from '../wordContent'

const { SEMANTIC, PHRASE, SENTENCE, SYNONYM } = EnglishWordContentType

const editLabels = { [SEMANTIC]: '编辑释义', [PHRASE]: '编辑词组', [SENTENCE]: '编辑', [SYNONYM]: '编辑' }

/** What can be done with the content that is shown. */
export function WordCardFooter({ model: { ctrlElement, data } }: WordElementProps) {
  const type = ctrlElement.getContentType()
  const texts = ctrlElement.getTexts(type)
  const isEditing = data.getIn('isEditing')
  const isList = type === SENTENCE || type === SYNONYM
  // Optional chaining covers both a missing first text and an empty one. A Chinese card with a
  // word but a blank meaning therefore offers adding and not editing.
  const lacksWord = type === SEMANTIC && ctrlElement.isChinese() && (!data.getIn('word') || !texts[0]?.text)
  // Lists can grow even while they are edited. A lacking word can only be added before editing
  // starts, because during editing the finish button stands alone.
  const canAdd = isList || (lacksWord && !isEditing)
  return (
    <div className="footer">
      {canAdd && <FooterButton icon={AddIcon} label="添加" onClick={() => addContent(ctrlElement, '添加释义')} />}
      {isEditing && (
        <FooterButton icon={FinishIcon} label="完成" onClick={() => ctrlElement.updateEditingStatus(false)} />
      )}
      {!isEditing && !lacksWord && (
        <FooterButton
          icon={EditIcon}
          label={editLabels[type]}
          isDisabled={texts.length === 0}
          onClick={() => ctrlElement.updateEditingStatus(true)}
        />
      )}
    </div>
  )
}

interface FooterButtonProps {
  icon: ComponentType<SVGProps<SVGSVGElement>>
  label: string
  isDisabled?: boolean
  onClick(): void
}

function FooterButton({ icon: Icon, label, isDisabled, onClick }: FooterButtonProps) {
  return (
    <button type="button" disabled={isDisabled} data-orvu-cursor="pointer" onClick={onClick}>
      <Icon width={18} height={18} />
      {label}
    </button>
  )
}
