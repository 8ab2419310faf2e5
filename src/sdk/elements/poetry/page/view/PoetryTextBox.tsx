import { useLayoutEffect, useRef, type ComponentProps } from 'react'
import { flushSync } from 'react-dom'
import { updateBatcher } from '../../../../kernel/container/updateBatcher'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import { Features } from '../../../../text-engine/text/features'
import { CaretInfoEvent } from '../../../../text-engine/values/enums'
import type { BusinessTextEditor, TextChange, TextEditorHooks } from '../../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../../text-layer/EditableText'
import type { RichText } from '../../../../text-layer/RichText'
import { RichTextView } from '../../../../text-layer/RichTextView'
import { scrollToCaret } from '../../../../text-layer/scrollToCaret'
import { textEditorManager } from '../../../../text-layer/textEditorManager'
import type { ClassicalWorkElementModel } from '../PoemPageModel'
import { poemTextId, type PoemTextPlace } from '../poemTextPlace'
import { useCanEditTexts } from './useCanEditTexts'

interface PoetryTextBoxProps {
  model: ClassicalWorkElementModel
  place: PoemTextPlace
  richText: RichText
  /** Of the text, px. */
  width: number
  /** Around the text, px. */
  padding?: number
  /** Whether the box is only as wide as the words, where these don't fill it. */
  isFitted: boolean
  /** Otherwise the text can only be selected. */
  canType: boolean
  onMount?(editor: BusinessTextEditor): void
  /** `changes` led from `richText` to the new text. */
  onEdit(richText: RichText, changes: TextChange[]): void
}

/** A line or an annotation of a poem page. */
export function PoetryTextBox(props: PoetryTextBoxProps) {
  const { richText, width, padding = 0, isFitted, onMount } = props
  const canEdit = useCanEditTexts()
  const box = {
    richText: { ...richText, sizeToContent: isFitted ? 'WidthAndHeight' : 'Height' } as const,
    width: isFitted ? undefined : width + 2 * padding,
    padding,
    onMount(editor: BusinessTextEditor) {
      if (isFitted) editor.MaxWidth = width
      onMount?.(editor)
    },
  }
  return canEdit ? <PoetryTextEditor {...props} box={box} /> : <RichTextView {...box} />
}

/** Drawn at once: what is typed next belongs to the line that has the caret then. */
function changeLines(change: () => void) {
  change()
  flushSync(() => updateBatcher.release())
}

const typing = [Features.EditText, Features.Caret, Features.CaretAnimation]

type PoetryTextEditorProps = Omit<PoetryTextBoxProps, 'onMount'> & { box: ComponentProps<typeof RichTextView> }

function PoetryTextEditor({ model, place, richText, canType, box, onEdit }: PoetryTextEditorProps) {
  const { texts, ctrlEdit } = model.ctrlElement
  const editorId = poemTextId(model.id, place)
  const isCurrent = texts.currentId === editorId
  const mounted = useRef<BusinessTextEditor>(undefined)
  /** What an input method has done to the text so far. */
  const composed = useRef<TextChange[]>([])

  useLayoutEffect(() => {
    const { CurrentFeature, CaretOperator } = mounted.current!
    if (canType) CurrentFeature.Includes(typing)
    else CurrentFeature.Excludes(typing)
    CaretOperator.Show()
  }, [canType])

  useLayoutEffect(() => {
    if (!isCurrent) return undefined
    const editor = mounted.current!
    if (!editor.IsEditable) {
      editor.IsEditable = true
      editor.SetCaretOffsetToDocumentEnd()
    }
    // One text is left before the next is entered, or both would reach for the focus.
    return () => void (editor.IsEditable = false)
  }, [isCurrent])

  /** Before the text itself hears of the press, which begins a selection. */
  const enter = () => {
    serviceAccessor.selectionService.clearActiveElements()
    mounted.current!.IsEditable = true
    texts.setCurrent(place)
  }

  const hooks: TextEditorHooks = {
    canEnterEditWhenPressEnter: () => false,
    canEnterEditWhenKeyPress: () => false,
    onCaptureEnterKeyDown(event) {
      if (!isLineKey(event)) return
      event.preventDefault()
      event.stopPropagation()
      changeLines(() => ctrlEdit.addEditorAndFocus(place))
    },
    onCaptureEnterBackspace(event) {
      if (!isLineKey(event) || mounted.current!.Text) return
      event.preventDefault()
      event.stopPropagation()
      changeLines(() => ctrlEdit.removeEditorAndFocus(place))
    },
  }
  /** Lines are paragraphs, so the keys that make and join these make and remove lines. */
  const isLineKey = ({ altKey, metaKey, isComposing }: KeyboardEvent) =>
    !altKey && !metaKey && !isComposing && !texts.isAnnotationCurrent && textEditorManager.isTextEditable(editorId)

  return (
    <div className={isCurrent ? 'text current' : 'text'} onMouseDownCapture={enter}>
      <EditableText
        {...box}
        model={model}
        editorId={editorId}
        hooks={hooks}
        options={{ preventFocusScroll: true }}
        onMount={(editor) => {
          mounted.current = editor
          editor.setIsOnlyPastePlainText(true)
          editor.on('TextBusinessChangedByInputMethod', (change: TextChange) => composed.current.push(change))
          editor.CaretInfo.on(CaretInfoEvent.BoundsChanged, () => {
            if (textEditorManager.isTextEditable(editorId)) scrollToCaret(editor, '.scroll-area')
          })
          box.onMount?.(editor)
        }}
        onEdit={(edited, change) => {
          onEdit({ ...edited, sizeToContent: richText.sizeToContent }, [...composed.current, change])
          composed.current = []
        }}
      />
    </div>
  )
}
