import type { RotateOriginStrategy } from '../../../model/ElementModel'

/** The rotate origin keeps its place in fractions of the element's size. */
export class EmptyRotateOriginIntegration implements RotateOriginStrategy {
  onWidgetInitialize() {}
  onWidgetDispose() {}
  onSaveRotateOriginPoint() {}
}
