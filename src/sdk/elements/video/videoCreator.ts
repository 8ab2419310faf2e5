import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import type { HttpUri, Link } from '../../save-info/links/links'
import { mediaSource, plainBehavior, type MediaFields } from '../media/mediaRecord'

interface VideoFields extends MediaFields {
  isOnline?: boolean
}

/** The extension names the exported file. */
function withExtension(source: Link, extension?: string): Link {
  const link = source as HttpUri
  if (!extension || link._extraInfo?.extension) return link
  return { ...link, _extraInfo: { ...link._extraInfo, extension } }
}

export async function videoCreator(fields: VideoFields): Promise<SaveRecord> {
  return {
    ...ElementSaveInfoCreator(fields),
    source: withExtension(await mediaSource(fields), fields.extension),
    duration: 0,
    elementBehavior: plainBehavior(),
    hasMask: false,
    mediaName: fields.name,
    naturalVideoRotation: 0,
    playPoints: [],
    isOnline: fields.isOnline ?? false,
    _type: 'Video',
  }
}
