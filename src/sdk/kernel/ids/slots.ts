import type { ComponentType } from 'react'

/** Drawn over the slide or the stage by a service, and never part of the undo history. */
export interface UtilSlotHandle {
  update(props: object): void
  remove(): void
}

/** A slot with a model of its own. */
export interface ModelSlotHandle extends UtilSlotHandle {
  slotId: string
}

export type SlotComponent = ComponentType<any>

export interface UtilSlotEntry {
  /** The slot's key in `componentPool`. */
  componentName: string
  props: object
  type: string
  /** Counts the updates. */
  update: number
}

/** The field `utilSlot` of stage and slides. */
export interface UtilSlots {
  componentPool: Record<string, SlotComponent>
  components: UtilSlotEntry[]
}

/** A utility slot as the views draw it. */
export interface UtilSlot {
  /** The slot's key as JSON, quotes included. */
  key: string
  component: SlotComponent
  type: string
  props: object
  update: number
}

export interface ModelSlot {
  slotId?: string
  slotType: string
  slotName?: string
  component?: null
}

/** Where a utility slot of the stage is drawn. */
export enum StageSlotType {
  /** Scrolls with the slide. */
  default = 'default',
  /** Wraps the current slide. */
  slideHOC = 'slideHOC',
  /** Over the stage, outside its scrolling box. */
  unscrollSlot = 'unscrollSlot',
}
