/*
 * Renders what a card or page tells about its word under the chosen tab. The content type picks
 * one of four bodies, which read texts from the controller and leave showing and editing them to
 * `WordContentText`. Each text is addressed by its type and index, and the same pair is used for
 * deleting. When there is nothing to show, a notice takes the place of the text, though in edit
 * mode some types keep an empty text that can be filled in.
 */
import type { ReactNode } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import type { WordElementFields } from '../WordCardControllerBase'
import { DeleteIcon } from '../../elementIcons'
import { EnglishWordContentType, type PronounceSource } from '../wordContent'
import { PronounceAudioButton } from './PronounceAudioButton'
import { useCanEditContent } from './useCanEditContent'
import { WordContentText } from './WordContentText'
import type { WordElementProps } from './WordElementModel'
import './wordContent.css'

const { SEMANTIC, PHRASE, SENTENCE, SYNONYM } = EnglishWordContentType

/** What an element tells about its word under the chosen tab. */
export function WordContent({ model }: WordElementProps) {
  // A type without a body renders nothing.
  const Body = bodies[model.ctrlElement.getContentType()]
  return Body && <Body model={model} />
}

const bodies = {
  [SEMANTIC]: SemanticContent,
  [PHRASE]: PhraseContent,
  [SENTENCE]: SentenceContent,
  [SYNONYM]: SynonymContent,
}

function SemanticContent({ model }: WordElementProps) {
  const { ctrlElement, data } = model
  const isEditMode = useService(IConfigService).isEditMode()
  const isChinese = ctrlElement.isChinese()
  const word = data.getIn('word')
  // True both for a missing first text and for an empty one.
  const isBlank = !ctrlElement.getTexts(SEMANTIC)[0]?.text
  // Applies in edit mode too: a Chinese element with neither word nor meaning has nothing to edit
  // yet and must be given an entry first. With a word but no meaning, the word and an empty text
  // are shown.
  if (isBlank && isChinese && !word) return <NoContent>暂无英文单词及其释义</NoContent>
  // In edit mode this is passed over, so the empty text with its placeholder stays available for
  // typing.
  if (isBlank && !isChinese && !isEditMode) return <NoContent>暂无释义</NoContent>
  return (
    <>
      {isChinese && word && (
        <WordHead
          word={word}
          soundmark={ctrlElement.getSoundmark()}
          pronounceSource={data.getIn('pronounceSource')}
          onDelete={() => recordStep(() => ctrlElement.setWord())}
        />
      )}
      <WordContentText model={model} type={SEMANTIC} horizontalPadding={40} placeholder="双击输入释义" />
    </>
  )
}

function PhraseContent({ model }: WordElementProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  // Phrases share one text, so the first one decides. In edit mode a blank text is still rendered
  // to be typed into.
  const isBlank = !model.ctrlElement.getTexts(PHRASE)[0]?.text
  if (isBlank && !isEditMode) return <NoContent>暂无词组</NoContent>
  return <WordContentText model={model} type={PHRASE} horizontalPadding={20} placeholder="双击输入词组" />
}

function SentenceContent({ model }: WordElementProps) {
  // Here the number of texts counts, not what they contain: a sentence with an empty text keeps
  // its place in the list and its number.
  const sentences = model.ctrlElement.getTexts(SENTENCE)
  if (sentences.length === 0) return <NoContent>暂无例句</NoContent>
  return (
    <ol className="orvu__word-sentences">
      {sentences.map((_, index) => (
        // Sentences have no other name than their place.
        // oxlint-disable-next-line react/no-array-index-key
        <li key={index}>
          <span className="number">{index + 1}. </span>
          <WordContentText
            model={model}
            type={SENTENCE}
            index={index}
            horizontalPadding={60}
            placeholder="双击输入例句"
          />
          <DeleteButton onDelete={() => model.ctrlElement.deleteText(SENTENCE, index)} />
        </li>
      ))}
    </ol>
  )
}

function SynonymContent({ model }: WordElementProps) {
  // Reads the plain items, because word, transcription and sound are not part of the rich texts.
  // The index found here also selects the rich text and the entry to delete, so both lists must
  // keep the same order.
  const synonyms: WordElementFields['synonym'] = model.data.getIn('synonym') ?? []
  if (synonyms.length === 0) return <NoContent>暂无近义词</NoContent>
  return (
    <ul className="orvu__word-synonyms">
      {synonyms.map(({ word, soundmark, pronounceSource }, index) => (
        // oxlint-disable-next-line react/no-array-index-key
        <li key={index}>
          <WordHead
            word={word}
            soundmark={soundmark}
            pronounceSource={pronounceSource}
            onDelete={() => model.ctrlElement.deleteText(SYNONYM, index)}
          />
          <WordContentText
            model={model}
            type={SYNONYM}
            index={index}
            horizontalPadding={40}
            placeholder="双击输入释义"
          />
        </li>
      ))}
    </ul>
  )
}

interface WordHeadProps {
  word: string
  soundmark: string
  pronounceSource?: PronounceSource
  onDelete(): void
}

/**
 * Used for the word of a Chinese element and for each synonym. Without a sound address the play
 * button is left out rather than disabled.
 */
function WordHead({ word, soundmark, pronounceSource, onDelete }: WordHeadProps) {
  return (
    <div className="orvu__word-head">
      <strong>{word}</strong>
      <span className="soundmark">{soundmark}</span>
      {pronounceSource?.url && <PronounceAudioButton source={pronounceSource.url} />}
      <DeleteButton onDelete={onDelete} />
    </div>
  )
}

function DeleteButton({ onDelete }: { onDelete(): void }) {
  // Asks by itself whether editing is possible, so callers can place it without a condition.
  if (!useCanEditContent()) return null
  return (
    <button type="button" className="delete" aria-label="删除" data-orvu-cursor="pointer" onClick={onDelete}>
      <DeleteIcon width={20} height={20} />
    </button>
  )
}

function NoContent({ children }: { children: ReactNode }) {
  return <p className="orvu__word-no-content">{children}</p>
}
