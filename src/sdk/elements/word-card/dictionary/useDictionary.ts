import { useRef, useState } from 'react'
import { wordCardLogger } from '../wordCardLogger'
import { completeEntry, readEntry, unknownWord, type DictionaryEntry } from './dictionaryEntry'
import { englishDictionaryApi, entriesOf } from './englishDictionaryApi'

/** English letters, digits and signs. */
const accepted = /^[a-z\d\s~!#$%^+*\-&?|:/.<>{}()';="@\\]+$/i

async function complete(entry: DictionaryEntry): Promise<DictionaryEntry> {
  if (!entry.id) return entry
  try {
    return await completeEntry(entry)
  } catch (error) {
    wordCardLogger().warn('The word stays without its synonyms and recordings.', error)
    return entry
  }
}

/** What is typed into the dictionary, and the words that it finds. */
export function useDictionary() {
  const [text, setText] = useState('')
  const [results, setResults] = useState<DictionaryEntry[]>([])
  const [selected, setSelected] = useState<DictionaryEntry>()
  /** The text that `results` and `selected` are about. */
  const [answered, setAnswered] = useState('')
  /** The text whose answer counts. */
  const searched = useRef('')
  const completing = useRef<Promise<DictionaryEntry>>(undefined)

  const deselect = () => {
    completing.current = undefined
    setSelected(undefined)
  }
  const reset = () => {
    searched.current = ''
    setText('')
    setAnswered('')
    setResults([])
    deselect()
  }
  /** Shows the word at once, and all about it as soon as that is there. */
  const select = async (entry: DictionaryEntry) => {
    const completion = complete(entry)
    completing.current = completion
    searched.current = entry.word
    setText(entry.word)
    setAnswered(entry.word)
    setSelected(entry)
    const completed = await completion
    if (completing.current === completion) setSelected(completed)
  }
  const search = async (word = text) => {
    if (!word) return
    searched.current = word
    const entries = entriesOf(await englishDictionaryApi.searchWords(word)) ?? []
    if (searched.current !== word) return
    const found = entries.slice(0, 7).map(readEntry)
    setAnswered(word)
    setResults(found)
    deselect()
    if (found.length === 0) setSelected(unknownWord(word))
    else if (found.length === 1 && found[0].word === word) void select(found[0])
  }
  /** Answers whether the text is one that the dictionary may have. */
  const type = (value: string): boolean => {
    if (!value) {
      reset()
      return true
    }
    deselect()
    if (!accepted.test(value)) return false
    setText(value)
    void search(value)
    return true
  }
  /** The selected word, else the one that was typed, with all about it. */
  const getWord = (): Promise<DictionaryEntry> =>
    completing.current ?? complete(selected ?? results.find(({ word }) => word === text) ?? unknownWord(text))

  return { text, setText, isAnswered: text === answered, results, selected, reset, select, search, type, getWord }
}
