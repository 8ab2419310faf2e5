import { useEffect, useState } from 'react'
import { initialRelationCurve, type RelationCurve } from '../../relations/relationGeometry'
import type { TopicController } from '../../TopicController'
import { RelationCurveView } from './RelationCurveView'
import { useRelationStart } from './useRelationStart'

/** The line that follows the pointer until a press on another node, or on none, ends it. A right click drops it. */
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
    // Nothing else takes the press: the map stays selected.
    const press = (event: MouseEvent) => {
      event.stopPropagation()
      event.preventDefault()
      if (event.button !== 0) return
      const point = topic.pointInMap(event)
      const end = topic.getNodeIdByPoint(point)
      if (end === start) return
      topic.setRelationStart()
      topic.createRelationNode(initialRelationCurve(startBox, point), end === undefined ? [start] : [start, end])
    }
    const cancel = (event: MouseEvent) => {
      event.stopPropagation()
      event.preventDefault()
      topic.setRelationStart()
    }
    const drawing = new AbortController()
    const options = { signal: drawing.signal, capture: true }
    document.addEventListener('mousemove', move, options)
    document.addEventListener('mousedown', press, options)
    document.addEventListener('contextmenu', cancel, options)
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
