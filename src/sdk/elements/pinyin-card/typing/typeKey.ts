import { fromTyped } from '../../pinyin/pinyinText'

export interface Typing {
  text: string
  /** How many characters are before the caret. */
  cursor: number
}

/** What a key, by its name, makes of the text and the caret. A key that does nothing gives back what it was given. */
export function typeKey(typing: Typing, key: string): Typing {
  const { text, cursor } = typing
  const [before, after] = [text.slice(0, cursor), text.slice(cursor)]
  switch (key) {
    case 'Backspace':
    case 'Delete': {
      if (cursor === 0) return typing
      const rest = before.slice(0, -1) + after
      return rest.trim() ? { text: rest, cursor: cursor - 1 } : { text: '', cursor: 0 }
    }
    case 'ArrowLeft':
      return cursor === 0 ? typing : { text, cursor: cursor - 1 }
    case 'ArrowRight':
      return cursor === text.length ? typing : { text, cursor: cursor + 1 }
    default: {
      const letter = fromTyped(key.toLowerCase())
      const isWritable = /^[a-zü ]$/.test(letter) && (text || letter !== ' ')
      return isWritable ? { text: before + letter + after, cursor: cursor + 1 } : typing
    }
  }
}
