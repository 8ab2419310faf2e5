/*
 * Ties the type name `WebPresentationCard2` to the model, renderer, creator and parsers of this
 * card. There are two parsers because a card's record can contain an `ElementSource` record, which
 * is parsed by a class of its own.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { webPresentationCard2Creator } from './webPresentationCard2Creator'
import { WebPresentationCardModel } from './WebPresentationCardModel'
import { ElementSourceSaveInfoParser, WebPresentationCard2SaveInfoParser } from './webPresentationCardParsers'
import { WebPresentationCardRenderer } from './WebPresentationCardRenderer'

export const WebPresentationCardComponent: ComponentDescriptor = {
  type: 'WebPresentationCard2',
  model: WebPresentationCardModel,
  renderer: WebPresentationCardRenderer,
  pureRenderer: false,
  creator: webPresentationCard2Creator,
  saveInfoParser: [WebPresentationCard2SaveInfoParser, ElementSourceSaveInfoParser],
}
