/*
 * Draws a word's page from its model: tabs at the side, then the heading with the add button, then
 * the texts of the chosen type. The width left for text is worked out here and reaches the content
 * through `WordCardLayoutContext`. A mouse press on the page goes to the handler from
 * `useEndOfEditing`, and double-clicks are stopped at the page's root node.
 */
import { useEffect, useRef } from 'react'
import { useIsCopy } from '../../core/element-view/useIsCopy'
import { addContent } from '../word-card/content/addContent'
import { useCanEditContent } from '../word-card/content/useCanEditContent'
import { useEndOfEditing } from '../word-card/content/useEndOfEditing'
import { WordCardLayoutContext } from '../word-card/content/WordCardLayoutContext'
import { WordContent } from '../word-card/content/WordContent'
import { WordContentTabs } from '../word-card/content/WordContentTabs'
import type { WordElementProps } from '../word-card/content/WordElementModel'
import { WordHeading } from '../word-card/content/WordHeading'
import { AddIcon } from '../elementIcons'
import { EnglishWordContentType } from '../word-card/wordContent'
import './vocabularyPage.css'
import type { VocabularyPageModel } from './VocabularyPageModel'

/** Margins on the left and on the right, together with the column of tabs and the padding of the content. */
const ROOM_BESIDE_TEXT = 0.14
const CONTENT_PADDING = 48

/** A slide about one word. Thumbnails show the same. */
export function VocabularyPageRenderer({ model }: { model: VocabularyPageModel }) {
  const page = useRef<HTMLDivElement>(null)
  const isCopy = useIsCopy()
  const endEditing = useEndOfEditing(model)
  useEffect(() => {
    // A copy, such as a thumbnail, shows the same model, so it must not start this work a second
    // time.
    if (!isCopy) void model.ctrlElement.initPronounceSource()
  }, [model, isCopy])
  useDoubleClickShield(page)

  const { width, height } = model.data.getSome(['width', 'height'])
  // The share is taken off first and the fixed padding after it. A page 1000 wide leaves 1000 ×
  // 0.86 − 48 = 812 for text.
  const textWidth = width * (1 - ROOM_BESIDE_TEXT) - CONTENT_PADDING
  return (
    <div
      ref={page}
      className={isCopy ? 'orvu__vocabulary-page copy' : 'orvu__vocabulary-page'}
      style={{ width, height }}
      onMouseDown={endEditing}
    >
      <WordContentTabs model={model} />
      <section>
        <header>
          <WordHeading model={model} />
          <AddButton model={model} />
        </header>
        <div className="content">
          <WordCardLayoutContext.Provider value={{ textWidth }}>
            <WordContent model={model} />
          </WordCardLayoutContext.Provider>
        </div>
      </section>
    </div>
  )
}

/**
 * A content type without a label here gets no add button.
 */
const addLabels: Partial<Record<EnglishWordContentType, string>> = {
  [EnglishWordContentType.SEMANTIC]: '添加',
  [EnglishWordContentType.SENTENCE]: '添加例句',
  [EnglishWordContentType.SYNONYM]: '添加近义词',
}

/**
 * Shown only where content can be edited and the type has a label; for the definition
 * `isChinese()` must hold too. The definition has room for one word, so its button is disabled
 * once there is a word or the definition has text. An undefined definition also counts as taken,
 * because undefined differs from an empty string.
 */
function AddButton({ model: { ctrlElement, data } }: WordElementProps) {
  const canEdit = useCanEditContent()
  const type = ctrlElement.getContentType()
  const isForWord = type === EnglishWordContentType.SEMANTIC
  const label = addLabels[type]
  if (!canEdit || !label || (isForWord && !ctrlElement.isChinese())) return null
  const [definition] = ctrlElement.getTexts(type)
  const isTaken = isForWord && (Boolean(data.getIn('word')) || definition?.text !== '')
  return (
    <button
      type="button"
      className="add"
      disabled={isTaken}
      data-orvu-cursor="pointer"
      onClick={() => addContent(ctrlElement, '添加英语单词')}
    >
      <AddIcon width={20} height={20} />
      {label}
    </button>
  )
}

/** A double-click edits a text; the stage would take it for one on the empty slide. */
function useDoubleClickShield(page: { current: HTMLElement | null }) {
  useEffect(() => {
    // The effect runs after the node is mounted, so the ref is set by then.
    const node = page.current!
    const stop = (event: Event) => event.stopPropagation()
    // Capturing stops the event before it reaches the nodes inside the page, and it doesn't bubble
    // up to the stage either. The removal needs the same `capture` flag, or the listener would
    // stay.
    node.addEventListener('dblclick', stop, { capture: true })
    return () => node.removeEventListener('dblclick', stop, { capture: true })
  }, [page])
}
