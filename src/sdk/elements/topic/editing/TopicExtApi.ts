import { debounce } from 'lodash-es'
import type { IDisposable } from '../../../kernel/base/Disposable'
import type { Listener } from '../../../kernel/base/Emitter'
import { ComponentExtApi } from '../../../model/ComponentExtApi'
import type { ElementEditableProperty } from '../../../model/CtrlElement'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import type { BoxedNode } from '../layout/LaidOutNode'
import type { TopicController } from '../TopicController'
import { topicEvents } from '../topicEvents'

const SELECTION_PAUSE_MS = 100

/** What hosts can do with the selected mind maps and their selected nodes. */
export class TopicExtApi extends ComponentExtApi<TopicController> {
  topicInsertParent() {
    this.eachCtrlElements((topic) => topic.topicInsertParent())
  }

  topicInsertSibling() {
    this.eachCtrlElements((topic) => topic.topicInsertSibling())
  }

  topicInsertChild() {
    this.eachCtrlElements((topic) => topic.toolInsertChild())
  }

  enterEdit(event?: MouseEvent | TouchEvent) {
    this.getCtrlElements()[0]?.enterEdit(event)
  }

  exitEdit() {
    this.eachCtrlElements((topic) => topic.exitEdit())
  }

  setCaretOffsetToDocumentEnd() {
    const [editorId] = this.getCtrlElements()[0]?.getTextEditorIds() ?? []
    if (editorId) textEditorManager.setCaretOffsetToDocumentEnd(editorId)
  }

  isSelectedRoot(): boolean {
    return this.getCtrlElements().some((topic) => topic.hasSelectRootNode())
  }

  /** Of the first map in which nodes are selected. */
  getSelectedIds(): string[] {
    return (
      this.getCtrlElements()
        .map((topic) => topic.getSelectedIds())
        .find((nodeIds) => nodeIds.length > 0) ?? []
    )
  }

  isRoot(nodeId: string): boolean {
    return this.getCtrlElements().some((topic) => topic.isRoot(nodeId))
  }

  getNodeById(nodeId: string): BoxedNode | undefined {
    return this.getCtrlElements()
      .map((topic) => topic.getNodeById(nodeId))
      .find((node) => node !== undefined)
  }

  /** Once for selections that follow each other closely. */
  onTopicSelectNodeChange(listener: Listener<string[]>): IDisposable {
    return topicEvents.onNodeSelectChange(debounce(listener, SELECTION_PAUSE_MS))
  }

  /** While a node is being written on, formats go to the selected letters, unless they are to reach all of them. */
  setEditableProperty(properties: ElementEditableProperty & { applyToAllText?: boolean }) {
    if (properties.applyToAllText) this.exitEdit()
    super.setEditableProperty(properties)
  }
}
