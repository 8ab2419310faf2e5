/*
 * Shows what the dictionary has on one entry. The entry decides the view: a notice when there is
 * nothing to show, the definitions alone when a word is being added, and otherwise tabs with one
 * list each. The chosen tab belongs to the parent, which also needs it when it makes the card. All
 * lists draw through Rows, which takes care of empty ones.
 */
import { Fragment, type ReactNode } from 'react'
import { PronounceAudioButton } from '../content/PronounceAudioButton'
import { EnglishWordContentType, phraseSeparator, wordContentTabs } from '../wordContent'
import { definitionLine, type Definition, type DictionaryEntry } from './dictionaryEntry'

interface DictionaryResultTabsProps {
  entry: DictionaryEntry
  isAddMode: boolean
  tab: EnglishWordContentType
  onTab(tab: EnglishWordContentType): void
  onInsert(): void
}

/** All about the selected word. */
export function DictionaryResultTabs({ entry, isAddMode, tab, onTab, onInsert }: DictionaryResultTabsProps) {
  // Entries from unknownWord have no id. Being offline also leads here, even for an entry with an
  // id, and changes the wording. The button inserts the word all the same.
  if (!entry.id || !navigator.onLine)
    return (
      <p className="notice">
        {navigator.onLine ? '未搜索到单词，你可以' : '网络异常，请重试或'}
        <button type="button" onClick={onInsert}>
          {isAddMode ? '添加单词' : '创建单词卡'}
        </button>
        {navigator.onLine && '进行编辑'}
      </p>
    )
  // Phrases, sentences and synonyms are left out here, and so the tab has no effect in this mode.
  if (isAddMode)
    return (
      <div className="result">
        <DictionaryDefinitionList entry={entry} emptyText="暂无释义，添加单词后可输入" />
      </div>
    )
  // The capital letter is needed: JSX would take a lower-case name for an HTML tag.
  const List = lists[tab]
  return (
    <>
      <div className="tabs" role="tablist">
        {wordContentTabs.map(({ type, label }) => (
          <button key={type} type="button" role="tab" aria-selected={type === tab} onClick={() => onTab(type)}>
            {label}
          </button>
        ))}
      </div>
      <div className="result">
        <List entry={entry} />
      </div>
    </>
  )
}

interface ListProps {
  entry: DictionaryEntry
}

/**
 * The components are function declarations, which are hoisted, so the table can stand above them.
 * Every content type needs an entry, as the tab is looked up without a fallback.
 */
const lists = {
  [EnglishWordContentType.SEMANTIC]: DictionaryDefinitionList,
  [EnglishWordContentType.PHRASE]: DictionaryPhraseList,
  [EnglishWordContentType.SENTENCE]: DictionarySentenceList,
  [EnglishWordContentType.SYNONYM]: DictionarySynonymList,
}

/**
 * Serves the first tab and the add mode, which passes its own text for an empty list. The
 * soundmark row is drawn even when there are no definitions.
 */
function DictionaryDefinitionList({
  entry: { pronounce, pronounceSource, semantic },
  emptyText = '暂无释义，生成单词卡或详解页后可输入',
}: ListProps & { emptyText?: string }) {
  return (
    <>
      <div className="word">
        <span className="soundmark">{pronounce}</span>
        <PronounceAudioButton source={pronounceSource?.url} />
      </div>
      <Rows items={semantic} emptyText={emptyText} draw={definitionLine} />
    </>
  )
}

/**
 * The separator is the one that toWordCardPayload puts between phrase and translation, so the list
 * reads like the finished card.
 */
function DictionaryPhraseList({ entry }: ListProps) {
  return (
    <Rows
      items={entry.phrase}
      emptyText="暂无词组，生成单词卡或详解页后可输入"
      draw={({ phrase, translation }) => (
        <>
          <strong>{phrase}</strong>
          {phraseSeparator}
          {translation}
        </>
      )}
    />
  )
}

function DictionarySentenceList({ entry: { word, sentence } }: ListProps) {
  return (
    <Rows
      items={sentence}
      emptyText="暂无例句，生成单词卡或详解页后可输入"
      draw={(item) => (
        <>
          <Highlighted text={item.sentence} word={word} />
          <br />
          <span className="translation">{item.translation}</span>
        </>
      )}
    />
  )
}

function Highlighted({ text, word }: { text: string; word: string }) {
  return text.split(word).map((part, index) => (
    // oxlint-disable-next-line react/no-array-index-key
    <Fragment key={index}>
      {index > 0 && <mark>{word}</mark>}
      {part}
    </Fragment>
  ))
}

/**
 * The synonyms are filled in by completeEntry. An entry fresh from readEntry has none and shows
 * the empty text.
 */
function DictionarySynonymList({ entry: { synonym } }: ListProps) {
  return (
    <Rows
      items={synonym}
      emptyText="暂无近义词，生成单词卡或详解页后可输入"
      draw={({ word, pronounce, pronounceSource, semantics }) => (
        <>
          <div className="word">
            <strong>{word}</strong>
            <span className="soundmark">{pronounce}</span>
            <PronounceAudioButton source={pronounceSource?.url} />
          </div>
          <Rows<Definition> items={semantics} draw={definitionLine} />
        </>
      )}
    />
  )
}

interface RowsProps<Item> {
  items: Item[]
  emptyText?: string
  draw(item: Item): ReactNode
}

/**
 * Without an emptyText an empty list leaves no trace, as for a synonym without meanings. The index
 * can serve as key because the rows hold no entries of their own to reorder.
 */
function Rows<Item>({ items, emptyText, draw }: RowsProps<Item>) {
  if (items.length === 0) return emptyText ? <p className="empty">{emptyText}</p> : null
  return (
    <ul>
      {items.map((item, index) => (
        // oxlint-disable-next-line react/no-array-index-key
        <li key={index}>{draw(item)}</li>
      ))}
    </ul>
  )
}
