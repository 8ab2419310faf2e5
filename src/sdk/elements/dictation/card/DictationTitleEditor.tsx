import { useLayoutEffect, useRef, useState, type ComponentProps } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { recordStep } from '../../../editing/history/recordStep'
import { usePressShield } from '../../../ui/usePressShield'
import type { DictationCardModel } from '../DictationCardModel'

/** The title of a card, with a button for changing it in place. */
export function DictationTitleEditor({ title = '', model }: { title?: string; model: DictationCardModel }) {
  /** There while the title is edited. */
  const [draft, setDraft] = useState<string>()
  const isEditing = draft !== undefined
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)

  const commit = () => {
    setDraft(undefined)
    const newTitle = draft?.trim()
    if (newTitle && newTitle !== title) recordStep(() => model.data.set('title', newTitle))
  }
  return (
    <div className="dictation-title-wrapper">
      {isEditing ? (
        <TitleLine
          value={draft}
          onChange={({ target }) => setDraft(target.value)}
          onBlur={commit}
          // Whoever saves only takes the focus away for a moment, to get what stands here.
          onFocus={({ target }) => setDraft(target.value)}
          // An input method takes Enter for itself.
          onKeyDown={({ key, nativeEvent }) => key === 'Enter' && !nativeEvent.isComposing && commit()}
        />
      ) : (
        <h3 className="dictation-card-title">{title}</h3>
      )}
      <button
        ref={button}
        type="button"
        aria-label={isEditing ? '完成' : '重命名'}
        // The line keeps the focus, or it would have closed before the click.
        onMouseDownCapture={(event) => event.preventDefault()}
        onClick={isEditing ? commit : () => setDraft(title)}
      >
        <img
          src={
            isEditing
              ? sdkAssets.orvu_images_dictation_dictation_ok
              : sdkAssets.orvu_images_dictation_dictation_change_title
          }
          alt=""
        />
      </button>
    </div>
  )
}

function TitleLine(props: ComponentProps<'input'>) {
  const line = useRef<HTMLInputElement>(null)
  usePressShield(line)
  useLayoutEffect(() => line.current!.select(), [])
  return <input {...props} ref={line} className="dictation-editing-title" aria-label="标题" autoFocus />
}
