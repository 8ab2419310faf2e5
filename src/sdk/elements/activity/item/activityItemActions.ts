/** What a play engine asks an item to do. */
export const ActivityItemAction = {
  zoomIn: 'zoomIn',
  zoomOut: 'zoomOut',
  /** Disappears in a container. */
  eatUp: 'eatUp',
  /** Refuses a material. */
  sayNo: 'sayNo',
  /** Glides to a place. */
  resetPosition: 'resetPosition',
  /** Shows where a material will lie. */
  showHotSpot: 'showHotSpot',
  hideHotSpot: 'hideHotSpot',
} as const
export type ActivityItemAction = (typeof ActivityItemAction)[keyof typeof ActivityItemAction]

/** The classes of the item's view while an action runs. Their animations are in the style sheet of the view. */
export const actionClasses: Readonly<Record<ActivityItemAction, string>> = {
  zoomIn: 'zoomIn animation',
  zoomOut: 'zoomOut animation',
  eatUp: 'eatUp animation',
  sayNo: 'sayNo animation',
  resetPosition: '',
  showHotSpot: 'animation',
  hideHotSpot: 'animation',
}

export interface ActivityItemActionParams {
  type: ActivityItemAction
  /** Stored id of the item. */
  id: string
  /** Once, when the animation of the action ends. */
  afterAnimationEnd?(event: AnimationEndEvent): void
  /** For "resetPosition": the place to glide to, and how far away from it the item is. */
  prePosition?: { x: number; y: number; offsetX?: number; offsetY?: number }
  /** For "showHotSpot": stored ids of the materials whose shadow is shown. */
  elementIds?: string[]
  /** For "showHotSpot": from the left edge of the container, px. */
  hotSpotOffset?: number
}

/** The browser's own event, or that of the view. */
export type AnimationEndEvent = Pick<AnimationEvent, 'animationName' | 'target'>
