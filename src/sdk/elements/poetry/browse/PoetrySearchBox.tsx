/*
 * Holds the search field and a short list of hits below it. The search state belongs to the
 * caller, so the full results page shows the same hits. Typing starts a search, except while an
 * input method is composing; then only the text follows. The short list disappears when the
 * teacher clicks elsewhere or opens the full results, and returns with the next results.
 */
import { Input } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { SearchIcon } from '../../elementIcons'
import { usePoetryDialog } from '../insert/PoetryDialogContext'
import { LoadingFailed } from './LoadingFailed'
import type { SearchResults, useWorkSearch } from './useWorkSearch'

interface PoetrySearchBoxProps {
  /**
   * Shared with the results page, which draws the same `results`.
   */
  search: ReturnType<typeof useWorkSearch>
  /** Shows all that was found. */
  onOpenResults(): void
}

/** Searches with every change, and shows the best of what was found below. */
export function PoetrySearchBox({ search, onOpenResults }: PoetrySearchBoxProps) {
  const { openPoet, insertPoetry } = usePoetryDialog()
  const { text, results, hasFailed } = search
  const box = useRef<HTMLDivElement>(null)
  // A ref is enough, since nothing drawn depends on it. Without it, the half-typed letters of a
  // word in pinyin would each start a search.
  const isComposing = useRef(false)
  /** The results that the teacher has looked at. */
  const [hidden, setHidden] = useState<SearchResults>()

  useEffect(() => {
    // Remembers the results object itself instead of a flag. A new search brings a new object,
    // which differs from the hidden one, so the list shows again without any reset.
    const hide = ({ target }: PointerEvent) => !box.current?.contains(target as Node) && setHidden(results)
    // Listens on the document to notice presses outside the box. The effect runs again with each
    // change of `results`, as the listener would otherwise hide an older object.
    document.addEventListener('pointerdown', hide)
    return () => document.removeEventListener('pointerdown', hide)
  }, [results])

  const openResults = () => {
    // Hidden first, so the short list doesn't lie over the full results.
    setHidden(results)
    onOpenResults()
  }
  // At most seven rows: with 5 poets and 20 works found, 3 poets and 4 works are drawn. Without
  // results both lists are empty and nothing is drawn.
  const poets = results?.poets.slice(0, 3) ?? []
  const works = results?.works.slice(0, 4) ?? []
  return (
    <div className="search" ref={box}>
      <Input
        placeholder="搜索古诗词名称或作者"
        value={text}
        prefix={
          <button type="button" aria-label="搜索" disabled={!text} onClick={openResults}>
            <SearchIcon width={16} height={16} />
          </button>
        }
        onChange={({ target: { value } }) =>
          isComposing.current ? search.setText(value) : void search.searchWorks(value)
        }
        onCompositionStart={() => (isComposing.current = true)}
        onCompositionEnd={({ currentTarget }) => {
          // Reset before the search, so that later changes search again. The finished text is
          // searched here because the changes during composition only set the text.
          isComposing.current = false
          void search.searchWorks(currentTarget.value)
        }}
        onPressEnter={() => results && openResults()}
      />
      {hasFailed && (
        <div className="quick-results">
          <LoadingFailed onRetry={() => void search.searchWorks(text)} />
        </div>
      )}
      {results !== hidden && poets.length + works.length > 0 && (
        <ul className="quick-results">
          {poets.map((poet) => (
            <li key={poet.id}>
              <button type="button" onClick={() => openPoet(poet)}>
                {poet.name}
                <small>{poet.dynasty}</small>
              </button>
            </li>
          ))}
          {works.map((work) => (
            <li key={'uid' in work ? work.uid : work.id}>
              <button type="button" onClick={() => insertPoetry(work)}>
                《{work.title}》
                <small>
                  {work.dynasty} · {work.author}
                </small>
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
