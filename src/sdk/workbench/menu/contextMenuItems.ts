import { groupBy, uniqBy } from 'lodash-es'
import {
  ContextMenuMergeStrategy,
  ContextMenuPriority,
  type ContextMenuConfiguration,
  type ContextMenuItem,
  type SpecialContextMenuConfiguration,
} from '../../editing/context-menu/ContextMenu'

interface MenuSources {
  /** Of every element. */
  common: ContextMenuItem[]
  /** Of the selected ones. */
  elements: ContextMenuConfiguration[]
  /** Of views that the press went through. */
  views: SpecialContextMenuConfiguration[]
}

/** The entries to show, in groups. */
export function contextMenuItems({ common, elements, views }: MenuSources): ContextMenuItem[][] {
  const important = views.find(({ visibilityPriorityWhenBubble: rank }) => rank === ContextMenuPriority.important)
  const overriding = elements.find(({ mergeStrategy }) => mergeStrategy === ContextMenuMergeStrategy.override)
  const items =
    (important ?? overriding)?.contextMenu ??
    [...views, ...elements].flatMap(({ contextMenu }) => contextMenu).concat(common)

  // Several elements of one type offer the same entry.
  return inGroups(uniqBy(items, 'key'))
}

export function inGroups(items: ContextMenuItem[]): ContextMenuItem[][] {
  const offered = items.filter(({ shouldShow }) => shouldShow?.() ?? true)
  // A field, a card and the slide may each have their own way to paste. The first is the nearest.
  const shown = uniqBy(offered, ({ key, shortcutKey }) => shortcutKey ?? key)
  // Whole numbers as keys come out in ascending order.
  return Object.values(groupBy(shown, 'groupOrder'))
}
