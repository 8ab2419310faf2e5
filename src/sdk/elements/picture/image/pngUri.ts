import { uriAdapter } from '../../../model/uriAdapter'

/** Takes a drawn picture into the courseware. */
export function pngUri(png: Blob) {
  return uriAdapter.createUriByFile(new File([png], 'picture.png', { type: png.type }))
}
