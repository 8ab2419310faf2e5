import { useEffect, useMemo, useRef, useState, type CSSProperties } from 'react'
import { addKeyBoardEvent } from '../../../core/stage/addKeyBoardEvent'
import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import { degree2Radians } from '../../../kernel/utils/rotation'
import { SafeImage } from '../../../ui/SafeImage'
import type { PictureRegion } from '../pictureRecords'
import { fullImageBox } from '../region/fullImageBox'
import { AnswerButtons, PictureToolbar } from '../tool/PictureToolbar'
import { cornerInImage, cropHandles, regionInBox, type CropHandle } from './cropBox'
import { useCropBox } from './useCropBox'

export interface CropperProps {
  /** The picture's unturned box on the slide. */
  picture: Rect
  /** Degrees. */
  rotation: number
  source: string
  /** Of the image, in pixels. */
  imageSize: Size
  displayRegion: PictureRegion
  onCropFinish(displayRegion: PictureRegion, box: Rect): void
  onCropCancel(): void
}

const edges: CropHandle[] = ['n', 'e', 's', 'w']
const answerClasses = {
  cancel: 'cropPicture-tooltip-cancel tooltip-button',
  confirm: 'cropPicture-tooltip-confirm tooltip-button',
}

/** The whole image, dimmed, and a box over it that shows what will be left. */
export function Cropper({
  picture,
  rotation,
  source,
  imageSize,
  displayRegion,
  onCropFinish,
  onCropCancel,
}: CropperProps) {
  const angle = degree2Radians(rotation)
  const image = useMemo(
    () => fullImageBox(picture, rotation, { metaSize: imageSize, displayRegion }),
    [picture, rotation, imageSize, displayRegion],
  )
  const { viewBox, dragging } = useCropBox(picture, image, angle)
  const [cropType, setCropType] = useState(displayRegion._type)
  const isEllipse = cropType === 'Ellipse'
  const finish = () => onCropFinish(regionInBox(viewBox, image, { imageSize, angle, cropType }), viewBox)
  useCropKeys(finish, onCropCancel)

  const place = ({ x, y, width, height }: Rect): CSSProperties => ({
    width,
    height,
    transform: `translate(${x}px, ${y}px) rotate(${rotation}deg)`,
  })
  const corner = cornerInImage(viewBox, image, angle)
  const hole: CSSProperties = {
    left: corner.x - image.x,
    top: corner.y - image.y,
    width: viewBox.width,
    height: viewBox.height,
    borderRadius: isEllipse ? '50%' : '0%',
  }
  return (
    <>
      <SafeImage className="orvu__edit_cropPicture-image" src={source} style={place(image)} />
      <div className="orvu__edit_cropPicture-mask" style={place(image)}>
        <div className="orvu__edit_cropPicture-viewbox" style={hole} />
      </div>
      <div className="cropper-control" style={place(viewBox)} data-orvu-cursor="move" {...dragging('pan')}>
        {edges.map((edge) => (
          <div key={edge} className={`cropper-line line-${edge}`} />
        ))}
        {cropHandles(rotation).map(({ handle, cursor }) => (
          <div
            key={handle}
            className={`cropper-point point-${handle}`}
            data-orvu-cursor={cursor}
            {...dragging(handle)}
          />
        ))}
      </div>
      <CropToolbar
        image={image}
        rotation={rotation}
        isEllipse={isEllipse}
        onToggleType={() => setCropType(isEllipse ? 'Rectangle' : 'Ellipse')}
        onConfirm={finish}
        onCancel={onCropCancel}
      />
    </>
  )
}

interface CropToolbarProps {
  image: Rect
  rotation: number
  isEllipse: boolean
  onToggleType(): void
  onConfirm(): void
  onCancel(): void
}

function CropToolbar({ image, rotation, isEllipse, onToggleType, onConfirm, onCancel }: CropToolbarProps) {
  return (
    <PictureToolbar className="cropPicture-tooltip-container" box={image} rotation={rotation}>
      <button
        type="button"
        className="cropPicture-tooltip-type-selector"
        title={isEllipse ? '矩形' : '椭圆'}
        onClick={onToggleType}
      >
        <span className="tooltip-type" style={{ borderRadius: isEllipse ? '0%' : '50%' }} />
      </button>
      <div className="cropPicture-tooltip-right">
        <span className="cropPicture-tooltip-text">裁剪</span>
        <div className="cropPicture-tooltip-button-group">
          <AnswerButtons classes={answerClasses} onCancel={onCancel} onConfirm={onConfirm} />
        </div>
      </div>
    </PictureToolbar>
  )
}

function useCropKeys(onEnter: () => void, onEscape: () => void) {
  const latest = useRef({ onEnter, onEscape })
  useEffect(() => {
    latest.current = { onEnter, onEscape }
  })
  useEffect(() => {
    const bindings = [
      addKeyBoardEvent({ key: 'enter', eventHandler: () => latest.current.onEnter() }),
      addKeyBoardEvent({ key: 'esc', eventHandler: () => latest.current.onEscape() }),
    ]
    return () => bindings.forEach((binding) => binding.dispose())
  }, [])
}
