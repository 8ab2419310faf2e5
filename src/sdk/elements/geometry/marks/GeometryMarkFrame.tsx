import type { ComponentProps, CSSProperties } from 'react'
import { MARK_SIZE } from './markPlace'
import { lightMarkColor } from './markText'
import './GeometryMarkFrame.css'

interface MarkBoxProps extends ComponentProps<'div'> {
  place: Pick<CSSProperties, 'left' | 'top'>
  /** Of the text. */
  color: string
}

/** Holds a label beside its point. */
export function GeometryMarkFrame({ place, color, className = '', ...box }: MarkBoxProps) {
  // Most labels stand beside the fill whose colour they go by, so light ones need an edge.
  const edge = color === lightMarkColor ? 'orvu_mark-light' : ''
  return (
    <div
      {...box}
      className={`orvu_mark ${edge} ${className}`}
      style={{ ...place, width: MARK_SIZE, height: MARK_SIZE }}
    />
  )
}
