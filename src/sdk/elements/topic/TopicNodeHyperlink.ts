/*
 * Reads and writes the link of a mind map node through the controller, looking up the selection
 * afresh at each call. With no node or several selected, reading gives an empty string and writing
 * does nothing.
 */
import { HyperlinkIntegration } from '../../model/HyperlinkIntegration'
import type { TopicModel } from './TopicModel'

/** Links belong to the one selected node, never to the map. */
export class TopicNodeHyperlink extends HyperlinkIntegration {
  constructor(private readonly topic: TopicModel) {
    super(topic)
  }

  hasHyperlinkOnElementModel(): boolean {
    return false
  }

  getHyperlinkUrl(): string {
    const { nodeId } = this
    return (nodeId && this.topic.ctrlElement.getBox(nodeId)?.nodeLink) || ''
  }

  canAttachHyperlink(): boolean {
    // The id is checked as well, because an empty url can also mean that no single node is
    // selected.
    return this.nodeId !== undefined && !this.getHyperlinkUrl()
  }

  containAnyHyperlink(): boolean {
    return this.getHyperlinkUrl() !== ''
  }

  updateHyperlink(nodeLink: string) {
    const { nodeId } = this
    if (nodeId) this.topic.ctrlElement.updateNodeInfo(nodeId, { nodeLink })
  }

  deleteHyperlink() {
    this.updateHyperlink('')
  }

  private get nodeId(): string | undefined {
    const [nodeId, ...others] = this.topic.ctrlElement.getSelectedIds()
    return others.length === 0 ? nodeId : undefined
  }
}
