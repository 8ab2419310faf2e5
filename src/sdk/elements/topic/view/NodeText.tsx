import { useLayoutEffect, type ComponentType, type CSSProperties } from 'react'
import { colorBrushCreator } from '../../../model/brushes'
import { TextEditorEvent } from '../../../text-engine/values/enums'
import type { ValueChangeEventArgs } from '../../../text-engine/values/events'
import type { BusinessTextEditor, TextEditorHooks } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { DefaultRunStyle } from '../../../text-layer/generateRichTextSaveInfo'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import { RichTextView } from '../../../text-layer/RichTextView'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { brushColor } from '../../brushColor'
import { nodePaddingY, nodeTextPaddingX, rootPaddingY } from '../nodeBox'
import type { NodeContent } from '../records/topicRecords'
import { styleOfLevel } from '../skins/topicLevelStyles'
import type { TopicModel } from '../TopicModel'

export interface NodeTextProps {
  model: TopicModel
  node: Pick<NodeContent, 'nodeId' | 'title'>
}

/** Of what is written into a node without a text, and of a text whose formats were cleared: that of a new node. */
function defaultRunStyle(level?: number): DefaultRunStyle {
  const { fontSize, foreground } = styleOfLevel(level)
  return { fontFamily: '微软雅黑', fontSize, foreground: colorBrushCreator(foreground) }
}

const noText = richTextSaveInfoCreator({ text: '', sizeToContent: SizeToContentForText.WidthAndHeight })

/** A node is as large as its text, whatever the text was made for. */
const textOf = ({ title }: NodeTextProps['node']): RichText =>
  title ? { ...title, sizeToContent: 'WidthAndHeight' } : noText

function nodeTextPaddingStyle(isRoot: boolean): CSSProperties {
  return { padding: `${isRoot ? rootPaddingY : nodePaddingY}px ${nodeTextPaddingX(isRoot)}px` }
}

/** A selected node has the keyboard: typing replaces its text, and Enter gives the keyboard back to the node. */
export function EditableNodeText({ model, node }: NodeTextProps) {
  const { ctrlElement: topic } = model
  const { nodeId } = node
  const hooks: TextEditorHooks = {
    canEnterEditWhenPressEnter: () => false,
    onCaptureEnterKeyDown(event) {
      // An input method confirms its text by Enter too.
      const isForText = event.altKey || event.ctrlKey || event.metaKey || event.isComposing
      if (isForText || !topic.getIsEditing(nodeId)) return
      event.preventDefault()
      event.stopPropagation()
      topic.endTextEditing()
      topic.focusEditor(nodeId)
    },
  }
  const editorId = topic.textEditorIdOf(nodeId)
  const level = topic.getNodeById(nodeId)?.level
  useLayoutEffect(() => {
    textEditorManager.getTextEditor(editorId)?.initDefaultRunProperty(defaultRunStyle(level))
  }, [editorId, level])
  const prepare = (editor: BusinessTextEditor) => {
    editor.initDefaultRunProperty(defaultRunStyle(level))
    editor.on(TextEditorEvent.IsEditableChanged, ({ Value: isEditing }: ValueChangeEventArgs<boolean>) => {
      if (isEditing) topic.setSelectNodes([nodeId])
    })
  }
  return (
    <EditableText
      model={model}
      editorId={editorId}
      richText={textOf(node)}
      hooks={hooks}
      options={{ clearAllEditText: true }}
      onMount={prepare}
      onEdit={() => topic.updateNodeText(nodeId)}
      style={nodeTextPaddingStyle(topic.isRoot(nodeId))}
    />
  )
}

export function ReadOnlyNodeText({ model, node }: NodeTextProps) {
  return <RichTextView richText={textOf(node)} style={nodeTextPaddingStyle(model.ctrlElement.isRoot(node.nodeId))} />
}

// Until a map has been shown on its slide, its boxes are as narrow as their texts. So these stand in the middle.

export function CentredNodeText({ node }: NodeTextProps) {
  return <RichTextView richText={textOf(node)} style={{ alignSelf: 'center', margin: 'auto 0' }} />
}

/** All that a thumbnail needs. */
export function StaticNodeText({ node: { title } }: NodeTextProps) {
  const run = title?.textLines?.[0]?.textRuns?.[0]
  return (
    <div className="topic-static-text" style={{ fontSize: run?.fontSize ?? 24, color: brushColor(run?.foreground) }}>
      {title?.text}
    </div>
  )
}

export type NodeTextView = ComponentType<NodeTextProps>
