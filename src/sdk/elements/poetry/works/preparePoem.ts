import { fetchDownloadUris } from '../../../courseware/requests/downloadUrls'
import { interactionResourceApi } from '../../../courseware/resources/interactionResourceApi'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IPublicResourceService } from '../../../kernel/ids/IPublicResourceService'
import type { BlobUri, HttpUri } from '../../../save-info/links/links'
import { poetryLogger } from '../poetryLogger'
import type { PoemSource } from '../records/classicalWorkElementCreator'
import type { ClassicalWork } from './ClassicalWork'
import { loadMyPoetryElement, type MyPoetryWork } from './myPoetry'
import { getPoetryBackgroundUrl } from './poetryBackgrounds'

/** What the teacher can choose. */
export type FoundWork = ClassicalWork | MyPoetryWork

/** All that a slide about a poem is made of. */
export type PoemToInsert = PoemSource & {
  /** Address of the slide's background; empty for the usual one. */
  backgroundSource: string
  /** The recitation, if there is one. */
  source?: BlobUri | HttpUri
}

/** Recitations that other coursewares have brought along are there already, all others are downloaded. */
async function fetchRecitation({ title, workId, version, fileKey }: ClassicalWork) {
  const publicResources = orvuDepsContainer.get(IPublicResourceService)
  const businessKey = `${title}_${workId}_${version}`
  const [known] = await publicResources.getResources([businessKey])
  if (known) return interactionResourceApi.resourceToHttpUri(known)
  if (!fileKey) return undefined
  const [{ uri }] = await fetchDownloadUris([fileKey])
  publicResources.recordResources([{ businessKey, fileHash: uri.hash! }])
  return uri
}

export async function preparePoem(work: FoundWork): Promise<PoemToInsert> {
  if ('isMyPoetry' in work) {
    const page = await loadMyPoetryElement(work)
    if (!page) throw new Error(`The teacher's own poem ${work.uid} could not be opened.`)
    return { ...page, backgroundSource: await getPoetryBackgroundUrl(page.backgroundId) }
  }
  const [source, backgroundSource] = await Promise.all([
    fetchRecitation(work).catch((error: unknown) => {
      poetryLogger().warn('The recitation was not downloaded; the poem is inserted without it.', error)
      return undefined
    }),
    getPoetryBackgroundUrl(),
  ])
  return { ...work, source, backgroundSource }
}
