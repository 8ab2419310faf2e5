import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { geometryStageTool } from './drawing/geometryStageTool'
import { GeometryElementModel } from './GeometryElementModel'
import { geometryLocale } from './geometryLocale'
import { geometryElementCreator } from './records/geometryElementCreator'
import { geometryElementParsers } from './records/geometryElementParsers'
import { GeometryElementPureRenderer, GeometryElementRenderer } from './view/GeometryElementRenderer'

/** A figure of a mathematics lesson: a line, a polygon or a circle, with its angles and labels. */
export const GeometryComponent: ComponentDescriptor = {
  type: 'GeometryElement',
  model: GeometryElementModel,
  renderer: GeometryElementRenderer,
  pureRenderer: GeometryElementPureRenderer,
  creator: geometryElementCreator,
  locale: geometryLocale,
  stageTool: geometryStageTool,
  saveInfoParser: geometryElementParsers,
}
