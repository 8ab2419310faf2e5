import { useCallback, useEffect, useRef, useState } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { DisposableStore } from '../../../kernel/base/Disposable'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { PictureRegion } from '../pictureRecords'
import { coverOfStage, pictureBelow } from '../tool/pictureTool'
import type { PictureToolModel } from '../tool/PictureToolModel'
import './CropPicture.css'
import { Cropper } from './Cropper'

/** The press that closes the tool must not choose anything any more. */
const SELECTED_AGAIN_AFTER_MS = 50

/** The cropping tool: it lies over the whole slide, and nothing reaches the picture before the user confirms. */
export function CropPictureRenderer({ model }: { model: PictureToolModel }) {
  const { data } = model
  const { x, y } = data.getIn('coordinateInfo')
  const [picture] = useState<Rect>(() => ({ x, y, ...data.get('pictureSize') }))
  const close = useOpenTool(model)

  const finish = (displayRegion: PictureRegion, box: Rect) => {
    const { width, height } = box
    const request = { displayRegion, diffX: box.x - x, diffY: box.y - y, width, height }
    recordStep(() => pictureBelow(model)?.ctrlElement.cropPicture(request))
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

/** Keeps the selection out of the way while the tool is open. Gives what closes it. */
function useOpenTool(model: PictureToolModel) {
  const { selectionService, historyService } = serviceAccessor
  const [selectedBefore] = useState(() => selectionService.getSelectedElementIds())

  const whileOpen = useRef<DisposableStore>()

  const remove = useCallback(() => {
    whileOpen.current?.dispose()
    model.ctrlElement.deleteSelf(model.id)
    pictureBelow(model)?.ctrlElement.cancelCrop()
  }, [model])

  useEffect(() => {
    const opened = (whileOpen.current = new DisposableStore())
    opened.add(selectionService.suspendSelection())
    opened.add(historyService.giveUpByUndo(remove))
    opened.add(historyService.onAfterRedo(remove))
    return () => opened.dispose()
  }, [remove, selectionService, historyService])

  return () => {
    remove()
    setTimeout(() => selectionService.setSelectedElementIds(selectedBefore), SELECTED_AGAIN_AFTER_MS)
  }
}
