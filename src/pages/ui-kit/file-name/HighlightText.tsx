import { Fragment } from 'react'
import styles from './FileNameLabel.module.css'

/** A text in which every occurrence of the searched text, in either case, stands out. */
export function HighlightText({ text, searchText }: { text: string; searchText?: string }) {
  if (!searchText) return <>{text}</>
  const literal = searchText.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  // With the capturing group every second piece is an occurrence.
  const pieces = text.split(new RegExp(`(${literal})`, 'gi'))
  return (
    <>
      {pieces.map((piece, index) =>
        index % 2 === 1 ? (
          <span key={index} className={styles.highlighted}>
            {piece}
          </span>
        ) : (
          <Fragment key={index}>{piece}</Fragment>
        ),
      )}
    </>
  )
}
