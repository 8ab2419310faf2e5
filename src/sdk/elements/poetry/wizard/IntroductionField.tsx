/*
 * A named row whose button opens and closes a text area for an introduction.
 */
import { Input } from 'antd'
import { useState } from 'react'
import { MAX_ROWS } from './writtenText'

interface IntroductionFieldProps {
  /** Whom or what it introduces. */
  name: string
  placeholder: string
  value: string
  /**
   * Gets the text cut to its first MAX_ROWS lines, so a longer paste loses the rest.
   */
  onChange(text: string): void
}

/** Opens when the teacher wants to write one. */
export function IntroductionField({ name, placeholder, value, onChange }: IntroductionFieldProps) {
  // Closing removes the text area but not the text, which the parent holds as the value.
  const [isOpen, setIsOpen] = useState(false)
  return (
    <div className="introduction">
      <span>{name}</span>
      <button type="button" className="link" aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        编辑简介
      </button>
      {isOpen && (
        <Input.TextArea
          autoFocus
          autoSize={{ minRows: 1, maxRows: MAX_ROWS }}
          placeholder={placeholder}
          value={value}
          onChange={({ target }) => onChange(target.value.split('\n').slice(0, MAX_ROWS).join('\n'))}
        />
      )}
    </div>
  )
}
