/*
 * Shows one tab for each entry of `wordContentTabs`, marks the type that the controller reports as
 * current, and tells the controller to show another type when its tab is clicked.
 */
import { wordContentTabs } from '../wordContent'
import type { WordElementProps } from './WordElementModel'

export function WordContentTabs({ model: { ctrlElement } }: WordElementProps) {
  const shown = ctrlElement.getContentType()
  return (
    <div className="tabs" role="tablist">
      {wordContentTabs.map(({ type, label }) => (
        <button
          key={type}
          type="button"
          role="tab"
          aria-selected={type === shown}
          data-orvu-cursor="pointer"
          onClick={() => ctrlElement.showContent(type)}
        >
          {label}
        </button>
      ))}
    </div>
  )
}
