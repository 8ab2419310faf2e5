import { isEqual } from 'lodash-es'
import { useLayoutEffect, useRef, type CSSProperties } from 'react'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { BusinessTextEditor } from './BusinessTextEditor'
import { followTextHeight } from './followTextHeight'
import type { RichText } from './RichText'
import { textEditorManager } from './textEditorManager'

export interface TextBox {
  /** Of the box around text and padding, px. A side that is missing or 0 follows the text. */
  width?: number
  height?: number
  padding?: number
}

interface RichTextViewProps extends TextBox {
  richText: RichText
  /** Makes the text known to `textEditorManager`. Thumbnails and previews leave it out. */
  editorId?: string
  /** Once, before the text is loaded. */
  onMount?(editor: BusinessTextEditor): void
  style?: CSSProperties
}

/** Shows a stored text, and follows its links. */
export function RichTextView({ richText, width, height, padding = 0, editorId, onMount, style }: RichTextViewProps) {
  const host = useRef<HTMLDivElement>(null)
  const editor = useRef<BusinessTextEditor>(undefined)
  const shown = useRef<TextBox>(undefined)

  useLayoutEffect(() => {
    const onHyperlinkRaised = (link: string) => serviceAccessor.hyperlinkService.handleHyperlinkAction(link)
    const created = new BusinessTextEditor(
      host.current!,
      false,
      false,
      { onHyperlinkRaised },
      { isTextFollowing: true },
    )
    editor.current = created
    shown.current = undefined
    followTextHeight(created, () => Boolean(shown.current?.height))
    if (editorId) textEditorManager.add(created, editorId)
    onMount?.(created)
    return () => {
      if (editorId) textEditorManager.remove(editorId)
      else created.unRegisterEvent()
    }
    // An editor lives as long as its view.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])

  useLayoutEffect(() => {
    // Models hand out copies, so the same text comes in new records.
    const next = { richText, width, height, padding }
    if (isEqual(next, shown.current)) return
    shown.current = next
    editor.current!.initTextProperty(richText, width, height, padding)
  })

  return (
    <div ref={host} className="orvu__super-text" style={{ ...textBoxStyle({ width, height, padding }), ...style }} />
  )
}

export function textBoxStyle({ width, height, padding }: TextBox): CSSProperties {
  return {
    display: 'inline-block',
    boxSizing: 'border-box',
    verticalAlign: 'top',
    width: width || undefined,
    height: height || undefined,
    padding,
    cursor: 'inherit',
  }
}
