import type { Point } from '../kernel/base/PositionInfo'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { BaseModel, type ModelInit } from './BaseModel'
import { CtrlElement } from './CtrlElement'
import type { ElementData } from './ElementData'
import { HyperlinkIntegration } from './HyperlinkIntegration'

/** What becomes of the rotate origin while the element changes. */
export interface RotateOriginStrategy {
  onWidgetInitialize(elementModel: ElementModel): void
  onWidgetDispose(): void
  /** `offset` from the element's top left corner, in its own units. */
  onSaveRotateOriginPoint(offset: Point): void
}

/** Behaviours that an element type may replace or add. */
export interface IntegrationMap {
  hyperlink: Pick<HyperlinkIntegration, keyof HyperlinkIntegration>
  rotateOriginPoint?: RotateOriginStrategy
}

/**
 * Base of all element types. A type with a controller of its own makes it after `super()`, with the `slideId` of the
 * initial data and the store.
 */
export class ElementModel<
  Data extends ElementData = ElementData,
  Ctrl extends CtrlElement = CtrlElement,
> extends BaseModel<Data> {
  integrationMap: IntegrationMap
  ctrlElement: Ctrl

  constructor(init: ModelInit & { dataConstructor: new (initData: SaveRecord, id: string) => Data }) {
    super(init)
    this.integrationMap = { hyperlink: new HyperlinkIntegration(this) }
    this.ctrlElement = new CtrlElement({ slideId: init.initData.slideId, data: this.data }) as CtrlElement as Ctrl
  }
}
