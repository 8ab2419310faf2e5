/*
 * Runs the dictionary dialog from the search to the finished word. useDictionary holds the text,
 * the results and the selected entry, while this component decides when a word may be inserted and
 * what follows. Enter and the buttons all end in insert, which fetches the word, turns it into a
 * payload and hands it to the callback for the mode. The dialog then closes or is emptied for the
 * next word.
 */
import { Button, type InputRef } from 'antd'
import { useEffect, useRef, useState, type RefObject } from 'react'
import { useStageAtRest } from '../../../ui/tool-window/useStageAtRest'
import { EnglishWordContentType } from '../wordContent'
import { DictionaryHeader } from './DictionaryHeader'
import { toWordCardPayload } from './dictionaryEntry'
import { DictionaryResultTabs } from './DictionaryResultTabs'
import './englishDictionary.css'
import type { EnglishDictionaryDialogOptions } from './openEnglishDictionaryDialog'
import { useDictionary } from './useDictionary'
import { WordSearchInput } from './WordSearchInput'

type PanelProps = Omit<EnglishDictionaryDialogOptions, 'onCloseDialog'> & { onClose(): void }

/** Finds an English word and makes a card of it, or gives it to whoever asked for a word. */
export function EnglishDictionaryPanel({
  title = '英汉字典',
  isAddMode = false,
  closeAfterAdd = false,
  onInsertWordCard,
  onInsertWord,
  onClose,
}: PanelProps) {
  const dictionary = useDictionary()
  const { text, isAnswered, results, selected } = dictionary
  // Kept here and not reset after an insertion, so the next word opens on the same tab.
  const [tab, setTab] = useState(EnglishWordContentType.SEMANTIC)
  const input = useRef<InputRef>(null)
  // A ref takes effect at once. State would change only with the next render, and a second Enter
  // before that would insert the word twice.
  const isInserting = useRef(false)
  /** The text for which Enter came before the answer. */
  const awaited = useRef('')

  const insert = async () => {
    if (isInserting.current || !text.trim()) return
    // Nothing can be inserted yet, so the wish is noted and the effect below takes it up when the
    // answer is there.
    if (!isAnswered) awaited.current = text
    // A list of results without a selection is enough; getWord then settles which word is meant.
    if (!isAnswered || (!selected && results.length === 0)) return
    isInserting.current = true
    const entry = await dictionary.getWord()
    // The dialog was closed in the meantime.
    if (!input.current) return
    // Only a card for a word with an id opens on the chosen tab. In add mode, or for an unknown
    // word, the payload starts with the definitions.
    const isKnownInFull = !isAddMode && selected?.id
    const word = toWordCardPayload(entry, isKnownInFull ? tab : EnglishWordContentType.SEMANTIC)
    const isLast = isAddMode || closeAfterAdd
    if (isLast) onClose()
    // The dialog gives the keyboard back when it goes; the new text may want it.
    setTimeout(() => void (isAddMode ? onInsertWord : onInsertWordCard)?.(word))
    // isInserting stays set here, so nothing more can be inserted while the dialog goes away.
    if (isLast) return
    isInserting.current = false
    dictionary.reset()
    input.current?.focus()
  }
  // There is no dependency list: the check runs after each render, with the current answer and the
  // current insert.
  useEffect(() => {
    if (!isAnswered || !awaited.current) return
    // A selected entry must be known to the dictionary. Otherwise a result must equal the text:
    // "good" is taken from "good" and "goodbye", but "goo" is not.
    const isFound = selected ? selected.id : results.some(({ word }) => word === text)
    if (isFound && awaited.current === text) void insert()
    // One answer settles the wish, found or not, so a later result can't insert a word unasked.
    awaited.current = ''
  })
  useStageAtRest(onClose)
  useEnterBeside(input, insert)

  return (
    <div className="orvu__dictionary">
      <DictionaryHeader title={title} hasIcon={!isAddMode} onClose={onClose} />
      <WordSearchInput
        input={input}
        placeholder={isAddMode ? '请输入单词' : '请输入英文'}
        dictionary={dictionary}
        onEnter={insert}
      />
      {!selected && results.length > 0 && (
        <ul className="results">
          {results.map((entry) => (
            <li key={entry.id}>
              <button type="button" onClick={() => void dictionary.select(entry)}>
                {entry.word}
              </button>
            </li>
          ))}
        </ul>
      )}
      {selected && (
        <>
          <DictionaryResultTabs entry={selected} isAddMode={isAddMode} tab={tab} onTab={setTab} onInsert={insert} />
          <footer>
            <Button type="primary" onClick={insert}>
              {isAddMode ? '添加' : '生成单词卡'}
            </Button>
          </footer>
        </>
      )}
    </div>
  )
}

/** Enter works wherever the focus is. The input hears its own. */
function useEnterBeside(input: RefObject<InputRef>, onEnter: () => void) {
  // Registered anew after each render, so that the listener never calls an outdated onEnter.
  useEffect(() => {
    const listen = ({ key }: KeyboardEvent) => {
      // The search input is skipped because it calls onEnter itself on keydown; otherwise one
      // press would count twice.
      if (key === 'Enter' && document.activeElement !== input.current?.input) onEnter()
    }
    document.addEventListener('keyup', listen)
    return () => document.removeEventListener('keyup', listen)
  })
}
