/*
 * Gives dictation controls one look, an 18 pixel icon before a text, and leaves the click to the
 * caller.
 */
import type { ComponentType, SVGProps } from 'react'

interface DictationButtonProps {
  icon: ComponentType<SVGProps<SVGSVGElement>>
  text: string
  onClick(): void
}

export function DictationButton({ icon: Icon, text, onClick }: DictationButtonProps) {
  return (
    <button type="button" className="orvu__dictation-btn" onClick={onClick}>
      <Icon width={18} height={18} />
      {text}
    </button>
  )
}
