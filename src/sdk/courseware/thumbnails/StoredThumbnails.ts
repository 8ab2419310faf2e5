/*
 * Fetches the list of slide pictures that the courseware service holds and uploads a new one for
 * the first slide. Two records are shared by the methods: the fetched list, which findUrl
 * searches, and the first page's entry, which tells whether another upload is needed. An upload
 * asks for permission first, then sends the file by one of the offered policies, and renews the
 * first page's entry only when both steps succeed.
 */
import type { IConfigService } from '../../kernel/ids/IConfigService'
import { THUMBNAIL_RESOLUTION, type FetchedThumbnail } from '../../kernel/ids/IThumbnailsService'
import { getHashFromBlob } from '../../kernel/utils/md5'
import { coursewareRequest } from '../requests/coursewareRequest'
import { signatureHeaders } from '../requests/signature'
import { preferredPolicy, uploadOne, type UploadPolicy } from '../upload/uploadOne'

/** The service's number for files that are thumbnails. */
const THUMBNAIL_FILE = 17

interface UploadOptions {
  forceUpload: boolean
  /** Without a dot. */
  extension: string
}

/** The thumbnails that the courseware service keeps. Without the service, all are drawn here. */
export class StoredThumbnails {
  fetchedThumbnails: FetchedThumbnail[] = []
  private homePageThumbnail?: FetchedThumbnail

  constructor(private configService: IConfigService) {}

  clear() {
    this.forgetFetched()
    this.homePageThumbnail = undefined
  }

  /**
   * The first page's entry stays, so an unchanged first slide isn't uploaded again after this.
   */
  forgetFetched() {
    this.fetchedThumbnails = []
  }

  /** The address of a picture that shows exactly this state of the slide. */
  findUrl(pageIndex: number, slideHash?: string): string | undefined {
    const isPicture = (stored: FetchedThumbnail) => stored.pageIndex === pageIndex && stored.slideHash === slideHash
    return this.fetchedThumbnails.find((stored) => stored.downloadUrl && isPicture(stored))?.downloadUrl
  }

  isHomePageCurrent(slideHash?: string): boolean {
    // An entry without an address doesn't count, even when its hash is the same.
    return Boolean(this.homePageThumbnail?.downloadUrl) && this.homePageThumbnail!.slideHash === slideHash
  }

  /** Only coursewares of the service have any. */
  async fetch(query: { resolution: string }): Promise<FetchedThumbnail[]> {
    const { type, options: { vxpakId, version } = {} } = this.configService.getDataProvider()
    // Leaves early without touching what was fetched before.
    if (type !== 'fetch') return []
    const params = { ...query, coursewareId: vxpakId, version: version || undefined }
    try {
      const url = '/orvu/thumbnail/api/v1/courseware'
      const { error_code, data } = await coursewareRequest<FetchedThumbnail[]>({ method: 'GET', url, params })
      // Any error code other than zero, or data that isn't a list, counts as no pictures.
      this.fetchedThumbnails = !error_code && Array.isArray(data) ? data : []
    } catch {
      this.fetchedThumbnails = []
    }
    // A failed fetch empties this entry too, so the next check finds the first page outdated and
    // it may be uploaded once more.
    this.homePageThumbnail = this.fetchedThumbnails.find(({ pageIndex }) => pageIndex === 0)
    return this.fetchedThumbnails
  }

  /** A picture that isn't taken leaves the old one in its place. */
  async upload(blob: Blob, slideHash: string | undefined, { forceUpload, extension }: UploadOptions) {
    const thumbnailHash = await getHashFromBlob(blob)
    const fields = {
      fileType: extension,
      thumbnailResolution: THUMBNAIL_RESOLUTION,
      slideHash,
      thumbnailHash,
      thumbnailSize: blob.size,
      forceUpload,
    }
    const permission = await getUploadThumbnailInfo(fields)
    if (permission.error_code || !permission.data?.policyList?.length) return

    // The permission request names the extension bare and the uploader wants it with a dot: 'jpeg'
    // there, '.jpeg' here.
    const file = { blob, hash: thumbnailHash, type: THUMBNAIL_FILE, extension: `.${extension}` }
    const { error_code, data } = await uploadOne(preferredPolicy(permission.data.policyList), file)
    if (error_code || !data) return
    const { downloadUrl, fileKey } = data
    // The fetched list isn't changed, so findUrl knows the new picture only after the next fetch.
    this.homePageThumbnail = {
      ...fields,
      slideHash: slideHash ?? '',
      downloadUrl,
      thumbnailFileKey: fileKey,
      pageIndex: 0,
    }
  }
}

function getUploadThumbnailInfo(fields: object) {
  // Serialised once, so that the signature is made from the very text that is sent.
  const body = JSON.stringify(fields)
  return coursewareRequest<{ policyList: UploadPolicy[] }>({
    method: 'POST',
    url: '/orvu/thumbnail/api/v1/upload',
    data: body,
    headers: signatureHeaders(body),
  })
}
