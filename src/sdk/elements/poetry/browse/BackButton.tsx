/*
 * A back button whose text is "返回" unless the caller gives another one.
 */
import { BackIcon } from '../poetryIcons'

export function BackButton({ text = '返回', onClick }: { text?: string; onClick(): void }) {
  return (
    <button type="button" className="back" onClick={onClick}>
      <BackIcon width={16} height={16} />
      {text}
    </button>
  )
}
