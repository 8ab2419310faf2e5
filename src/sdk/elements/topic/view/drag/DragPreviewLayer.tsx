/*
 * Draws what a running drag looks like, from the preview that `NodeDrag` publishes at each move.
 * There is none before the first move of a drag and after its end, and then nothing is drawn.
 */
import { useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import type { TopicModel } from '../../TopicModel'
import { dropPreviewShapes } from './dropPreviewShapes'
import type { DragPreview, NodeDrag } from './NodeDrag'

/** The dragged node under the pointer, and the place where it would land. */
export function DragPreviewLayer({ model, drag }: { model: TopicModel; drag: NodeDrag }) {
  const preview = useSyncExternalStore(drag.subscribe, drag.getPreview)
  if (!preview) return null
  return (
    <>
      <DropPlaceholder model={model} preview={preview} />
      <PressedNodeCopy preview={preview} />
    </>
  )
}

function DropPlaceholder({ model, preview: { target, point } }: { model: TopicModel; preview: DragPreview }) {
  // Over a place that takes no nodes, only the copy under the pointer remains.
  if (!target) return null
  const { type, branchType, skin } = model.data.stateData
  const look = { branchType, skinType: skin.skinType }
  const { bar, path } = dropPreviewShapes(type, target, point, look)
  return (
    <svg className="topic-drop-place">
      <path d={path} />
      <rect x={bar.left} y={bar.top} width={bar.contentWidth} height={bar.contentHeight} rx="4" />
    </svg>
  )
}

/** Taken once, not drawn anew at every move. */
function PressedNodeCopy({ preview: { pressedBox, point } }: { preview: DragPreview }) {
  const host = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const copy = pressedBox.cloneNode(true) as HTMLElement
    // The real node must stay the only element with this id.
    delete copy.dataset.id
    // React renders no children into the host, so it leaves the copy alone. Moves bring a new
    // point but the same `pressedBox`, and so only shift the host.
    host.current!.replaceChildren(copy)
  }, [pressedBox])
  return <div ref={host} className="topic-drag-node" style={{ left: point.x, top: point.y }} />
}
