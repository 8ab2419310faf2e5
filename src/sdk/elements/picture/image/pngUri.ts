import { uriAdapter } from '../../../package/resources/uriAdapter'

/** Takes a drawn picture into the courseware. */
export function pngUri(png: Blob) {
  return uriAdapter.createUriByFile(new File([png], 'picture.png', { type: png.type }))
}
