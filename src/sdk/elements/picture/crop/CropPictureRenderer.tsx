import { useCallback, useEffect, useState, type CSSProperties } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { Rect } from '../../../model/PositionInfo'
import type { PictureModel } from '../PictureModel'
import type { PictureRegion } from '../pictureRecords'
import type { CropPictureModel } from './CropPictureModel'
import './CropPicture.css'
import { Cropper } from './Cropper'

/** The press that closes the tool must not choose anything any more. */
const SELECTED_AGAIN_AFTER_MS = 50

/** The picture may be gone by the time that the tool is used. */
function pictureBelow({ data }: CropPictureModel) {
  const { modelService } = serviceAccessor
  const id = data.get('pictureId')
  return modelService.isModelExist(id) ? modelService.getModelSync<PictureModel>(id)?.ctrlElement : undefined
}

/** The cropping tool: it lies over the whole slide, and nothing reaches the picture before the user confirms. */
export function CropPictureRenderer({ model }: { model: CropPictureModel }) {
  const { data } = model
  const { x, y } = data.getIn('coordinateInfo')
  const [picture] = useState<Rect>(() => ({ x, y, ...data.get('pictureSize') }))
  const close = useOpenTool(model)

  const finish = (displayRegion: PictureRegion, box: Rect) => {
    const { width, height } = box
    const request = { displayRegion, diffX: box.x - x, diffY: box.y - y, width, height }
    recordStep(() => pictureBelow(model)?.cropPicture(request))
    close()
  }
  return (
    <div
      id={model.id}
      className="orvu__edit_cropPicture-container"
      style={data.getIn('slideSize')}
      data-orvu-cursor="default"
      onDoubleClick={(event) => event.stopPropagation()}
    >
      <div className="orvu__edit_cropPicture-container-mask" style={coverOfStage(model)} />
      <Cropper
        picture={picture}
        rotation={data.get('picRotation')}
        source={data.get('source')}
        imageSize={data.getIn('metaSize')}
        displayRegion={data.getIn('displayRegion')}
        onCropFinish={finish}
        onCropCancel={close}
      />
    </div>
  )
}

function coverOfStage({ data }: CropPictureModel): CSSProperties {
  const { slideService, stageService } = serviceAccessor
  const { x, y } = slideService.getPointInSlide(stageService.getOffset())
  return { left: x, top: y, ...slideService.getSizeInSlide(data.getIn('stageSize')) }
}

/** Keeps the selection out of the way while the tool is open. Gives what closes it. */
function useOpenTool(model: CropPictureModel) {
  const { selectionService, historyService } = serviceAccessor
  const [selectedBefore] = useState(() => selectionService.getSelectedElementIds())

  const remove = useCallback(() => {
    selectionService.enableSelection()
    model.ctrlElement.deleteSelf(model.id)
    pictureBelow(model)?.cancelCrop()
  }, [model, selectionService])

  useEffect(() => {
    selectionService.disableSelection()
    const subscriptions = [historyService.onAfterUndo(remove), historyService.onAfterRedo(remove)]
    return () => {
      selectionService.enableSelection()
      subscriptions.forEach((subscription) => subscription.dispose())
    }
  }, [remove, selectionService, historyService])

  return () => {
    remove()
    setTimeout(() => selectionService.setSelectedElementIds(selectedBefore), SELECTED_AGAIN_AFTER_MS)
  }
}
