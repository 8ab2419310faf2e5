import { z } from 'zod'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import { listOfAnyKind, nested, number, text } from '../../save-info/FieldsParser'
import { optional_number, optional_objectArray, optional_string, required_object } from '../../save-info/fieldSchemas'
import { UriParser } from '../../save-info/links/UriParser'
import { elementParser } from '../elementParser'

const VideoFieldsParser = elementParser('Video', {
  source: nested(UriParser),
  mediaName: text,
  naturalVideoRotation: number(0),
  naturalVideoWidth: number(0),
  naturalVideoHeight: number(0),
  duration: number(0),
  volume: number(0),
  playPoints: listOfAnyKind,
})

export class VideoSaveInfoParser extends VideoFieldsParser {
  static validate(video: unknown) {
    videoSchema.parse(video)
  }
}
const videoSchema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('Video'),
  source: required_object,
  mediaName: optional_string,
  duration: optional_number,
  volume: optional_number,
  naturalVideoRotation: optional_number,
  naturalVideoWidth: optional_number,
  naturalVideoHeight: optional_number,
  playPoints: optional_objectArray,
})
