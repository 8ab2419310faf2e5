/*
 * Shows a work as a drawn book cover with dynasty, author and title on it. The drawing has a fixed
 * size, so long names are cut to fit, and pictures for the teacher's own poems and for the chosen
 * work are laid on top independently of each other.
 */
import { sdkAssets } from '../../../assets/sdkAssets'
import { dynastyColor } from './dynasties'
import './bookCover.css'

interface BookCoverProps {
  title: string
  author: string
  dynasty: string
  isActive?: boolean
  /** Marks the teacher's own poems. */
  isMyPoetry?: boolean
}

/**
 * The dots come on top of the length: with 9, a title of 9 characters stays whole, while one of 10
 * becomes 9 and three dots.
 */
const toEllipsis = (text: string, length: number) => (text.length > length ? `${text.slice(0, length)}...` : text)

/** A work as a book whose spine has the colour of its dynasty. */
export function BookCover({ title, author, dynasty, isActive, isMyPoetry }: BookCoverProps) {
  return (
    <span className="orvu__poetry-book">
      <svg width={98} height={138} viewBox="0 0 98 138" aria-hidden>
        <rect x={2} y={2} width={96} height={136} opacity={0.1} />
        <rect x={3} y={3} width={94} height={134} fill="#fff" />
        <rect width={96} height={136} opacity={0.1} />
        <rect x={1} y={1} width={94} height={134} fill="#f4f4f4" />
        <path
          d="M0,0 L10,0 L10,136 L0,136 L0,0 Z M2,136 L12,136 L12,138 L2,138 L2,136 Z"
          fill={dynastyColor(dynasty)}
          opacity={0.6}
        />
      </svg>
      <span className="text">
        <small>
          {dynasty}·{toEllipsis(author, 11)}
        </small>
        <strong>{toEllipsis(title, 9)}</strong>
      </span>
      {isMyPoetry && <img className="mine" src={sdkAssets.orvu_images_poetry_sub_script_my_poetry} alt="我的" />}
      {isActive && <img className="chosen" src={sdkAssets.orvu_images_poetry_works_focus} alt="已选" />}
    </span>
  )
}
