import { useEffect, useState } from 'react'
import { isOnStage } from '../../../../kernel/utils/isForStage'
import { initialRelationCurve, type RelationCurve } from '../../relations/relationGeometry'
import type { TopicController } from '../../TopicController'
import { RelationCurveView } from './RelationCurveView'
import { useRelationStart } from './useRelationStart'

/** The line that follows the pointer until a click on another node, or on none, ends it. A right click drops it. */
export function RelationCreationView({ topic }: { topic: TopicController }) {
  const start = useRelationStart(topic)
  const [curve, setCurve] = useState<RelationCurve>()

  useEffect(() => {
    const startBox = start === undefined ? undefined : topic.getNodeRect(start)
    if (start === undefined || !startBox) return undefined
    const move = (event: MouseEvent) => {
      const point = topic.pointInMap(event)
      setCurve(initialRelationCurve(startBox, point))
      topic.setCurrentHoverNodeId(topic.getNodeIdByPoint(point))
    }
    // Nothing else takes what the mouse does: the map stays selected.
    const take = (event: Event) => {
      if (!isOnStage(event)) return
      event.stopPropagation()
      event.preventDefault()
    }
    const finish = (event: MouseEvent) => {
      // A click on the page around the stage is meant for what lies there.
      if (!isOnStage(event)) {
        topic.setRelationStart()
        return
      }
      take(event)
      const point = topic.pointInMap(event)
      const end = topic.getNodeIdByPoint(point)
      if (end === start) return
      topic.setRelationStart()
      topic.createRelationNode(initialRelationCurve(startBox, point), end === undefined ? [start] : [start, end])
    }
    const cancel = (event: Event) => {
      take(event)
      topic.setRelationStart()
    }
    const drawing = new AbortController()
    const options = { signal: drawing.signal, capture: true }
    document.addEventListener('mousemove', move, options)
    document.addEventListener('mousedown', take, options)
    document.addEventListener('click', finish, options)
    document.addEventListener('contextmenu', cancel, options)
    document.addEventListener('keydown', (event) => event.key === 'Escape' && cancel(event), options)
    return () => {
      drawing.abort()
      setCurve(undefined)
      topic.setCurrentHoverNodeId()
      if (topic.isCreatingRelationNode()) topic.setRelationStart()
    }
  }, [topic, start])

  if (!curve) return null
  return (
    <div className="topic-relation">
      <RelationCurveView curve={curve} />
    </div>
  )
}
