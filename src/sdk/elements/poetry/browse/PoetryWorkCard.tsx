import { usePoetryDialog } from '../insert/PoetryDialogContext'
import type { FoundWork } from '../works/preparePoem'
import { BookCover } from './BookCover'

/** The same for a work wherever it is listed. */
export const workKey = (work: FoundWork) => ('isMyPoetry' in work ? work.uid : work.id)

interface PoetryWorkCardProps {
  work: FoundWork
  /** Names the list that the card is in. */
  list: string
}

/** A click chooses the work, a double-click inserts it. */
export function PoetryWorkCard({ work, list }: PoetryWorkCardProps) {
  const { selection, selectPoetry, insertPoetry } = usePoetryDialog()
  const isActive = selection?.list === list && workKey(selection.work) === workKey(work)
  return (
    <button
      type="button"
      className="work-card"
      aria-pressed={isActive}
      title={work.title}
      onClick={() => selectPoetry({ list, work })}
      onDoubleClick={() => insertPoetry(work)}
    >
      <BookCover {...work} isActive={isActive} isMyPoetry={'isMyPoetry' in work} />
    </button>
  )
}
