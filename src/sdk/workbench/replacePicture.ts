import type { PictureModel } from '../elements/picture/PictureModel'
import { regionIn } from '../elements/picture/region/displayRegion'
import { recordStep } from '../editing/history/recordStep'
import type { Size } from '../kernel/base/PositionInfo'
import { loadImage } from '../kernel/utils/pictures'
import { uriAdapter } from '../model/uriAdapter'
import { pictureAddress } from '../save-info/links/pictureAddress'
import { choosePicture } from './choosePicture'
import { host } from './host'

/** The largest part of the image, from its middle, that fills the frame without being stretched. */
function coveringPart(image: Size, frame: Size) {
  const scale = Math.min(image.width / frame.width, image.height / frame.height)
  const width = frame.width * scale
  const height = frame.height * scale
  return { left: (image.width - width) / 2, top: (image.height - height) / 2, width, height }
}

/** The new image takes the place and the frame of the old one. */
export async function replacePicture(id: string) {
  const { file } = await choosePicture()
  const { editor } = host()
  const { ctrlElement: picture, data } = editor.stage.getElementModel(id) as unknown as PictureModel
  const source = await uriAdapter.createUriByFile(file)
  const { width, height } = await loadImage(pictureAddress(source, false))
  const part = coveringPart({ width, height }, picture.getPositionInfo())
  recordStep(() => {
    picture.setEditableProperty({ source })
    picture.setMetaData({ width, height }, file.size)
    picture.setDisplayRegionDirectly(regionIn(part, data.get('displayRegion')?._type ?? 'Rectangle'))
  })
}
