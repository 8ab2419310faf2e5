/*
 * Lays out the frame of a card: title and hide button on top, a line, then the content. The texts
 * come in as ready nodes, so edited and shown cards share this frame. The scale is a CSS
 * transform, which leaves the layout size alone, so offsetWidth and offsetHeight read through the
 * card ref stay unscaled.
 */
import { useRef, type ReactNode, type RefObject } from 'react'
import type { Point } from '../../../kernel/base/PositionInfo'
import { usePressShield } from '../../../ui/usePressShield'
import './Remark.css'

interface RemarkElementProps {
  card: RefObject<HTMLDivElement>
  scale: Point
  title: ReactNode
  content: ReactNode
  /**
   * Without it the button is still drawn, but a click does nothing.
   */
  onHide?(): void
}

/** Laid out as large as its texts, and then scaled to the size of its element. */
export function RemarkElement({ card, scale, title, content, onHide }: RemarkElementProps) {
  return (
    <div ref={card} className="orvu__remarks" style={{ transform: `scale(${scale.x}, ${scale.y})` }}>
      <div className="top">
        {title}
        <CollapseButton onClick={onHide} />
      </div>
      <hr />
      {content}
    </div>
  )
}

function CollapseButton({ onClick }: { onClick?(): void }) {
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  return (
    <button
      ref={button}
      type="button"
      className="collapse_btn"
      aria-label="隐藏"
      data-orvu-cursor="pointer"
      onClick={onClick}
    />
  )
}
