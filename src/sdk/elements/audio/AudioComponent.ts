/*
 * Describes the audio element to the kernel by joining its model, renderers, stored fields,
 * creator and the operations it takes from the media code. Stored audio comes in through the
 * parser, and new audio through the creator, which builds a record of the same type.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { listOfAnyKind, nested, number, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { elementParser } from '../elementParser'
import { MediaExtApi } from '../media/MediaExtApi'
import { MediaDataOperator, mediaSource, plainBehavior, type MediaFields } from '../media/mediaRecord'
import { AudioModel } from './AudioModel'
import { AudioPureRenderer, AudioRenderer } from './AudioRenderer'
import { CAPSULE_HEIGHT, COLLAPSED_WIDTH } from './capsule'

/**
 * The volume has no fallback when read, whereas new audio starts at 1.
 */
const AudioSaveInfoParser = elementParser('Audio', {
  source: nested(UriParser),
  playPoints: listOfAnyKind,
  volume: number(),
  mediaName: text,
})

/**
 * The size of the collapsed capsule is used where none is given. The type is set last, so nothing
 * spread in before can replace it, and the record is complete only once its source has been
 * resolved.
 */
async function audioCreator(fields: MediaFields): Promise<SaveRecord> {
  const { width = COLLAPSED_WIDTH, height = CAPSULE_HEIGHT } = fields
  return {
    ...ElementSaveInfoCreator({ ...fields, width, height }),
    source: await mediaSource(fields),
    mediaName: fields.name,
    volume: 1,
    elementBehavior: plainBehavior(),
    _type: 'Audio',
  }
}

export const AudioComponent: ComponentDescriptor = {
  type: 'Audio',
  model: AudioModel,
  renderer: AudioRenderer,
  pureRenderer: AudioPureRenderer,
  creator: audioCreator,
  saveInfoParser: [AudioSaveInfoParser],
  dataOperator: MediaDataOperator,
  extApiCreator: MediaExtApi,
}
