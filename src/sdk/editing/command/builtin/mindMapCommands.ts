import type { Command } from '../../../kernel/ids/ICommandService'
import { findElement } from './findElement'

interface TopicNode {
  nodeId: string
  isOpen: boolean
}

interface TopicController {
  expandAll(isExpanded: boolean): void
  nodeSwitchExpand(nodes: TopicNode[]): void
}

function findTopic(elementId: string) {
  const otherType = 'TopicSwitchCommand : 不是思维导图类型'
  return findElement<TopicController>({ elementId, types: ['Topic'], otherType })
}

export class TopicExpandCommand implements Command {
  execute({ elementId, expandAll }: { elementId: string; expandAll: boolean }) {
    findTopic(elementId)?.expandAll(expandAll)
  }
}

export class TopicSwitchCommand implements Command {
  execute({ elementId, nodes }: { elementId: string; nodes: TopicNode[] }) {
    findTopic(elementId)?.nodeSwitchExpand(nodes)
  }
}
