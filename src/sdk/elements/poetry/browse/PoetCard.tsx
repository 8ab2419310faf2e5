/*
 * Draws a poet as a button with a coloured initial, the name and the dynasty. A click opens the
 * poet's page through the dialog's context.
 */
import { usePoetryDialog } from '../insert/PoetryDialogContext'
import type { Poet } from '../works/ClassicalWork'
import { dynastyColor } from './dynasties'

export function PoetCard({ poet }: { poet: Poet }) {
  const { openPoet } = usePoetryDialog()
  // The first character serves as the picture, such as 李 for 李白, on the colour of the dynasty.
  const { name, dynasty } = poet
  return (
    <button type="button" className="poet-card" onClick={() => openPoet(poet)}>
      <span className="initial" style={{ background: dynastyColor(dynasty) }} aria-hidden>
        {name.charAt(0)}
      </span>
      <span className="name">{name}</span>
      <small>{dynasty}</small>
    </button>
  )
}
