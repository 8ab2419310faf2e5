import { fetchDownloadUris, type DownloadedFile } from '../../../courseware/requests/downloadUrls'
import { interactionResourceApi } from '../../../courseware/resources/interactionResourceApi'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IPublicResourceService } from '../../../kernel/ids/IPublicResourceService'
import type { Pronunciation, PronounceSource } from '../wordContent'
import { wordCardLogger } from '../wordCardLogger'

const EXTENSION = '.mp3'

/**
 * Links to the recordings with these keys in the maker's storage. Those that other coursewares have brought along are
 * there already, all others are downloaded. A recording that can't be had is missing in the answer.
 */
export async function resolvePronounceSources(fileKeys: string[]): Promise<Map<string, PronounceSource>> {
  const publicResources = orvuDepsContainer.get(IPublicResourceService)
  const known = fileKeys.length > 0 ? await publicResources.getResources(fileKeys) : []
  const knownKeys = new Set(known.map(({ businessKey }) => businessKey))
  const downloaded = await download(fileKeys.filter((key) => !knownKeys.has(key)))

  publicResources.recordResources(downloaded.map(({ uri, fileKey }) => ({ businessKey: fileKey, fileHash: uri.hash! })))
  return new Map<string, PronounceSource>([
    ...downloaded.map(({ uri, fileKey }) => [fileKey, withExtension(uri)] as const),
    ...known.map((resource) => [resource.businessKey, interactionResourceApi.resourceToHttpUri(resource)] as const),
  ])
}

async function download(fileKeys: string[]): Promise<DownloadedFile[]> {
  try {
    return await fetchDownloadUris(fileKeys)
  } catch (error) {
    wordCardLogger().warn('Recordings of words were not downloaded; their buttons stay grey.', error)
    return []
  }
}

function withExtension(uri: DownloadedFile['uri']): DownloadedFile['uri'] {
  return { ...uri, _extraInfo: { ...uri._extraInfo, extension: EXTENSION } }
}

/** The hash and the extension of the recording. */
function getPronounceFileName(source: PronounceSource = {}): string {
  if (!('hash' in source) || !source.hash) return ''
  return `${source.hash}${source._extraInfo?.extension ?? ''}`
}

export const pronunciation = (pronounceSource: PronounceSource = {}): Pronunciation => ({
  pronounceSource,
  pronounceFileName: getPronounceFileName(pronounceSource),
})
