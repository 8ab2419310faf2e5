/*
 * Looks recordings up among the public resources and swaps the source of those found there for a
 * shared address. The result keeps the order and number of the input.
 */
import { interactionResourceApi } from '../../courseware/resources/interactionResourceApi'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { IPublicResourceService } from '../../kernel/ids/IPublicResourceService'
import type { Pronounce } from './pinyinText'

const keyOf = ({ name }: Pronounce) => `pinyin_${name}`

/** Recordings that other coursewares have brought along are linked to, as they needn't be uploaded again. */
export async function linkSharedRecordings(recordings: Pronounce[]): Promise<Pronounce[]> {
  if (recordings.length === 0) return recordings
  const publicResources = orvuDepsContainer.get(IPublicResourceService)
  try {
    // Asked before this courseware's own recordings are reported below.
    const shared = await publicResources.getResources(recordings.map(keyOf))
    publicResources.recordResources(
      recordings.map((recording) => ({ businessKey: keyOf(recording), fileHash: recording.source.hash! })),
    )
    return recordings.map((recording) => {
      // The hash decides, not the key: a resource found for "pinyin_ma1" with other content isn't
      // used.
      const resource = shared.find(({ fileHash }) => fileHash === recording.source.hash)
      return resource ? { ...recording, source: interactionResourceApi.resourceToHttpUri(resource) } : recording
    })
  } catch (error) {
    orvuDepsContainer
      .get(ILogService)
      .getLogger(LoggerName.PINYIN)
      .warn('Recordings of pinyin were not looked up at the courseware service; they are uploaded anew.', error)
    // A failed lookup isn't passed on; callers get their own recordings back unchanged.
    return recordings
  }
}
