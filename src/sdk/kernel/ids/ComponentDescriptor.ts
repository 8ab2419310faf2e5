import type { ComponentType } from 'react'
import type { BaseModel, ModelInit } from '../../model/BaseModel'
import type { SaveRecord } from '../base/SaveRecord'
import type { PropertyPanelEntry } from './IPropertyPanelProvider'
import type { SaveInfoParserClass } from './ISaveInfoService'
import type { WidgetConfig } from './WidgetConfig'

/** What the clipboard and the element service ask of an element type. A class with static operations. */
export interface DataOperator {
  /** Completes copied data in place, so that it stands alone. */
  IntegrateCopyData?(copyData: SaveRecord): void
  /** Gives the record to insert for copied data; may change it in place. */
  transformCopyData?(data: SaveRecord): SaveRecord | Promise<SaveRecord>
  parseImageFile?(file: File): Promise<SaveRecord>
  createPictureByFile?(file: File): Promise<SaveRecord>
  parseRichText?(html: string): Promise<SaveRecord | undefined>
  parsePlainText?(text: string): Promise<SaveRecord>
}

/** How elements of the type come onto a slide. */
export interface ElementEntrance {
  /** Gives the fields to add or change. Without an answer the element is not added. */
  getCustomDataBeforeAdd?(slideId: string, record: SaveRecord): SaveRecord | undefined
}

/** Texts that the component brings along, looked up as "namespace:key". */
export interface Locale {
  namespace: string
  lang: Record<string, Record<string, string>>
}

export type ModelView = ComponentType<{ model: any }>

/**
 * Everything that is drawn from a model has one: stage, slides, groups and each type of element.
 *
 * To add an element type, make a folder in `elements`; `elements/online-activity` is a small one to look at:
 * 1. `…Model.ts` declares the fields. Those of the state half redraw the view and can be undone; those marked
 *    `saveInfo` go into the file. An element that does more than others also gets a controller (`CtrlElement`), whose
 *    actions change the fields inside `recordStep`.
 * 2. `…Renderer.tsx` draws a box of the element's size. Place, rotation, effects, masks and links are put around it.
 *    Buttons in it that must not select or drag the element use `usePressShield`.
 * 3. `…Creator.ts` makes the record of a new element, and `insertElements` puts it on the slide. In the player, a
 *    `…StageTool.tsx` does both; it is listed in `moreMenuGroups`. The editor offers it in one of the tools in
 *    `workbench/toolbar`, and its settings in a panel that `workbench/panels/formatPanels.ts` lists.
 * 4. `…Component.ts` is the descriptor. Its parser, made by `elementParser`, names the fields in the file and how each
 *    is read; all others are kept as they are.
 * 5. List the descriptor in `elementTypeRegistry`, and a stored sample in `standins/courseware/storedElements.ts`.
 */
export interface ComponentDescriptor {
  /** The `_type` of the records. */
  type: string
  model: new (init: ModelInit) => BaseModel
  renderer?: ModelView
  /** For thumbnails and previews: `false` takes the renderer, nothing leaves the component out. */
  pureRenderer?: ModelView | false
  /** Makes the record of a new instance. */
  creator?(options?: any): SaveRecord | Promise<SaveRecord>
  locale?: Locale
  /** Found under the type's own scope. */
  saveInfoParser?: SaveInfoParserClass[]
  /** For hosts: the tool of the player that inserts it. What the player offers stands in `moreMenuGroups`. */
  stageTool?: object
  dataOperator?: DataOperator
  entrance?: ElementEntrance
  extApiCreator?: new (componentName: string) => object
  propertyPanel?: PropertyPanelEntry
  customWidget?: WidgetConfig
}
