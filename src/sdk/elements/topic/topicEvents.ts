import { Emitter } from '../../kernel/base/Emitter'

/** What hosts and views hear of all mind maps of the page. `elementId` is the id of the map's model. */
class TopicEvents {
  /** Nodes were selected in these maps, perhaps the same as before. */
  readonly nodeSelectChange = new Emitter<string[]>()
  /** The user began to draw a relation line, or ended it. */
  readonly relationCreating = new Emitter<{ elementId: string; isDrag: boolean }>()
  onNodeSelectChange = this.nodeSelectChange.event
  onRelationCreating = this.relationCreating.event
}

export const topicEvents = new TopicEvents()
