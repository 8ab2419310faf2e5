/*
 * Draws a group by giving each member id to an element container, which makes inner groups draw
 * their own members in turn. One renderer handles hidden members and slots, the other passes on
 * whether the view is pure and reports when the members have loaded.
 */
import { useContext } from 'react'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { ElementWrapper } from '../element-view/ElementWrapper'
import { ElementSlots, ElementSlotsContext } from '../slide/view/ElementSlots'
import { useLoadReport } from '../slide/view/useLoadReport'
import { useLoadTracker } from '../slide/view/useLoadTracker'
import type { GroupModel } from './GroupModel'

export function GroupRenderer({ model }: { model: GroupModel }) {
  // Hidden members are still rendered and merely told that they are hidden. A missing list gives
  // an empty set.
  const hiddenIds = new Set(model.data.getIn('hiddenElements'))
  const hasSlots = useContext(ElementSlotsContext).length > 0
  return (
    <div className="orvu3-component-group">
      {model.ctrlElement.getElements().map((id) => (
        <ElementContainer
          key={id}
          id={id}
          isHidden={hiddenIds.has(id)}
          innerHOC={ElementWrapper}
          elementSlotHOC={hasSlots ? ElementSlots : undefined}
        />
      ))}
    </div>
  )
}

/** In thumbnails a group is there once its last member is. */
export function GroupPureRenderer({ model }: { model: GroupModel }) {
  const { isPure } = useContext(ContainerPureContext)
  const ids = model.ctrlElement.getElements()
  const reportLoaded = useLoadReport(ids)
  // The group reports under its own id, so whoever waits for it, such as an outer group, counts it
  // as one element.
  const onLoaded = useLoadTracker(ids, () => reportLoaded?.(model.id))
  return (
    <div className="orvu3-component-group">
      {ids.map((id) => (
        <ElementContainer key={id} id={id} isPure={isPure} innerHOC={ElementWrapper} onLoaded={onLoaded} />
      ))}
    </div>
  )
}
