import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { isBlobUrl } from '../../kernel/utils/addresses'
import { uriAdapter } from '../../model/uriAdapter'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import type { BlobUri, HttpUri } from '../../save-info/links/links'
import { pictureMetaData, wholeImage } from './pictureRecords'

/** What a new picture is made of, beside the fields that all elements have. */
export interface PictureOptions extends SaveRecord {
  /** The image's address. */
  source?: string
  /** A ready link; wins over the address. */
  uri?: HttpUri | BlobUri
  /** The bytes behind a "blob:" address, fetched from it when missing. */
  file?: Blob
  hash?: string
  pictureName?: string
  alpha?: number
  /** The image's size in pixels. */
  metaWidth?: number
  metaHeight?: number
  /** Bytes. */
  size?: number
  extension?: string
}

async function linkTo({ source = '', uri, file, hash = '', size, extension }: PictureOptions) {
  if (uri) return uri
  if (isBlobUrl(source)) return uriAdapter.getBlobSaveInfoFromUrl(source, file, hash)
  return { _type: 'HttpUri', hash, url: source, miniUrl: '', _extraInfo: { size, extension } } satisfies HttpUri
}

/**
 * Makes the record of a new picture, which shows the whole image. Without the image's size, region and meta data are
 * left to the renderer, which measures the image.
 */
export async function pictureCreator(options: PictureOptions): Promise<SaveRecord> {
  const { pictureName, alpha = 1, metaWidth, metaHeight, size, extension = '.png' } = options
  const link = await linkTo({ ...options, extension })
  const extraInfo = { ...link._extraInfo, extension: link._extraInfo?.extension || extension }
  const imageSize = metaWidth && metaHeight ? { width: metaWidth, height: metaHeight } : undefined
  return {
    ...ElementSaveInfoCreator(options),
    source: { ...link, _extraInfo: extraInfo },
    pictureName,
    alpha,
    displayRegion: imageSize && wholeImage(imageSize),
    metaData: imageSize && pictureMetaData(imageSize, size),
    _type: 'Picture',
  }
}
