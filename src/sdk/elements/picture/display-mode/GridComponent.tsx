/*
 * Shows all pictures of the display in a grid that fills the stage, and opens one when it is
 * clicked. EditPictureService adds the component to the stage and updates its play mode and
 * visibility, which the renderer reads from the model. Slides arrive as thumbnail entries, while
 * ink and tags are looked up by slide id for each cell. A click leaves the grid by changing the
 * play mode, then jumps to the slide and tells listeners.
 */
import type { Size } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { IEditPictureService } from '../../../kernel/ids/IEditPictureService'
import { IEventService } from '../../../kernel/ids/IEventService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { IStageToolService, StagePlayMode } from '../../../kernel/ids/IStageToolService'
import { CostIndicator, perfIndicator } from '../../../kernel/monitor/perfIndicator'
import { BaseModel, type ModelInit } from '../../../model/BaseModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import { ModelData, type FieldsOf } from '../../../model/ModelData'
import { ShadowRootHost } from '../../../play/pager/ShadowRootHost'
import { SlideMarkup } from '../../../play/pager/SlideMarkup'
import { useHtmlThumbnails, type ThumbnailEntry } from '../../../play/pager/thumbnailEntries'
import { useStageSize } from '../../../play/stage-tool/useStageSize'
import './PictureDisplay.css'
import { fitScale, pictureGrid } from './pictureGrid'
import { tagPlace } from './TagComponent'

const { session } = EFieldType

class GridState {
  @fieldType(session) static slotName = 'GridComponent'
  @fieldType(session) static slotType = 'default'
  /**
   * Has no default: EditPictureService hands it in when it adds the slot, and changes it through
   * updatePlayMode.
   */
  @fieldType(session) static playMode: string
  /** From when on all pictures are on their slides. */
  @fieldType(session) static visible = false
}

/**
 * The type parameter describes the fields to the compiler, while StateField hands over the class
 * itself at run time.
 */
class GridData extends ModelData<FieldsOf<typeof GridState>> {
  static StateField: object = GridState
}

class GridComponentModel extends BaseModel<GridData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: GridData })
  }
}

/** Between the pictures. */
const GAP_PX = 5

/** All pictures side by side, with their ink and tags. */
function GridComponentRenderer({ model }: { model: GridComponentModel }) {
  const stageService = useService(IStageService)
  const slideService = useService(ISlideService)
  const stage = useStageSize()
  const isOpen = model.data.get('playMode') === StagePlayMode.gridPicture
  const isReady = model.data.get('visible')
  const slides = {
    getSlideIds: () => stageService.getSlideIds(),
    getSlideSize: (slideId: string) => slideService.getSize(slideId),
  }
  // Hooks must run in the same order in each render, so this and the next one stand before the
  // early returns.
  const entries = useHtmlThumbnails(slides, isOpen && isReady)
  const show = useShowPicture()

  if (!isOpen) return null
  // Without a size of the stage all pictures would lie on one another.
  const canShow = isReady && stage.height > 0 && entries.length === slides.getSlideIds().length
  // Shown until the pictures are ready, the stage has a height and there is an entry for each
  // slide, so a half-filled grid doesn't appear.
  if (!canShow) return <div className="orvu-picture-grid-empty" />
  const { rows, columns } = pictureGrid(entries.length)
  // The gaps are taken off before dividing. Three columns on a stage 1280 wide have two gaps of 5,
  // which leaves 1270, or about 423 for each cell.
  const cell = {
    width: (stage.width - GAP_PX * (columns - 1)) / columns,
    height: (stage.height - GAP_PX * (rows - 1)) / rows,
  }
  // Draws rows × columns cells even if there are fewer pictures; the surplus ones stay empty and
  // can't be clicked.
  return (
    <div
      className="orvu-picture-grid"
      style={{ gap: GAP_PX, gridTemplateColumns: `repeat(${columns}, 1fr)`, gridAutoRows: cell.height }}
    >
      {Array.from({ length: rows * columns }, (_, index) => (
        <div key={index} className="orvu-picture-cell">
          {entries[index] && (
            <PictureCell entry={entries[index]} cell={cell} columns={columns} onClick={() => show(index)} />
          )}
        </div>
      ))}
    </div>
  )
}

interface PictureCellProps {
  entry: ThumbnailEntry
  cell: Size
  columns: number
  onClick(): void
}

function PictureCell({ entry: { id, htmlString, url, slideSize }, cell, columns, onClick }: PictureCellProps) {
  const editPictureService = useService(IEditPictureService)
  const stageService = useService(IStageService)
  const rotation = stageService.getSlideRotation(id)
  // Ink and tag are plain lookups at render time, and a change in the service doesn't by itself
  // draw the cell again. The return tool therefore has to store the ink before it switches to the
  // grid.
  const ink = editPictureService.getSketchpads().find(({ slideId }) => slideId === id)?.source
  const tag = editPictureService.getTag(id)?.source
  const scale = fitScale(slideSize, cell, rotation)
  // The ink lies inside the turned and scaled box and so follows the slide, while the tag lies
  // outside it and stays upright. In the transform, translate stands first, so its percentages
  // shift by half of the unscaled slide size whatever the scale and rotation. Markup is drawn only
  // for an entry without a url.
  return (
    <button type="button" className="orvu-picture-cell-content" onClick={onClick}>
      <div
        className="orvu-picture-cell-slide"
        style={{ ...slideSize, transform: `translate(-50%, -50%) scale(${scale}) rotate(${rotation}deg)` }}
      >
        {htmlString && !url && (
          <ShadowRootHost>
            <SlideMarkup html={htmlString} style={slideSize} />
          </ShadowRootHost>
        )}
        {ink && <img src={ink} alt="" />}
      </div>
      {tag && <img className="orvu-picture-cell-tag" src={tag} alt="" style={tagPlace(columns)} />}
    </button>
  )
}

function useShowPicture() {
  const stageService = useService(IStageService)
  const stageToolService = useService(IStageToolService)
  const eventService = useService(IEventService)
  // The returned function takes the position in the grid, which is also the slide index because
  // entries are used in slide order.
  return (slideIndex: number) => {
    stageToolService.updateStagePlayMode(StagePlayMode.picture)
    // Has to start before the jump, or the measured time would miss part of the switch.
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    stageService.jumpSlide(slideIndex)
    // Sent after the jump has been asked for. The id comes from getSlideDataIdByIndex and isn't
    // the id under which the cells look up ink and tags.
    eventService.emit('slide.goto', { slideIndex, slideId: stageService.getSlideDataIdByIndex(slideIndex) })
  }
}

export const GridComponent: ComponentDescriptor = {
  type: 'GridComponent',
  model: GridComponentModel,
  renderer: GridComponentRenderer,
}
