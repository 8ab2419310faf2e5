/*
 * Turns the stage into a picture viewer: it inserts slides, places a locked picture on a black
 * background sized to the window, then zooms the stage to fit and sets the status of the edit
 * picture service. The steps wait for one another, because the ids of new slides can be read only
 * after the insertion and the zoom depends on the sizes set before it.
 */
import { ZOOM_BASE_WIDTH } from '../../core/slide/SlideData'
import { orvuDepsContainer } from '../../kernel/di/container'
import type { IComponentService } from '../../kernel/ids/IComponentService'
import { IEditPictureService } from '../../kernel/ids/IEditPictureService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import type { ISlideService } from '../../kernel/ids/ISlideService'
import type { IStageService } from '../../kernel/ids/IStageService'

/** An address, or a record with one. */
export type PictureToShow = string | { id?: string; source: string; w?: number; h?: number }

interface Services {
  stageService: IStageService
  slideService: ISlideService
  components: IComponentService
}

const MARGIN = 200

/** Puts each picture on a black slide of its own, as large as the window allows. */
export async function showPictures(pictures: PictureToShow[], { stageService, slideService, components }: Services) {
  if (pictures.length === 0) return
  const editPictureService = orvuDepsContainer.get(IEditPictureService)
  const picture = await components.getComponent('Picture')
  const { innerWidth, innerHeight } = window

  // One slide fewer than there are pictures, as a slide already on the stage takes one of them:
  // three pictures ask for two new slides.
  const slides = await Promise.all(pictures.slice(1).map(() => stageService.createSlideSaveInfo()))
  // Undo takes back ink here, and must not take pictures away.
  orvuDepsContainer.get(IHistoryService).doWithNotRecordAction(() =>
    stageService.insertSlides(
      slides.filter((slide) => slide !== undefined),
      0,
    ),
  )

  const place = async (slideId: string, entry: PictureToShow) => {
    slideService.setEditableProperty(
      [{ property: 'background', value: { _type: 'ColorBrush', color: 'black' } }],
      slideId,
    )
    const {
      source,
      id,
      w = innerWidth - MARGIN,
      h = innerHeight - MARGIN,
    } = typeof entry === 'string' ? { source: entry } : entry
    // The smaller ratio keeps the proportions and the whole picture in the window. In a window of
    // 1600 by 900, a picture of 800 by 600 gets min(2, 1.5) = 1.5, so 1200 by 900; one without a
    // size counts as 1400 by 700 and becomes 1600 by 800.
    const scale = Math.min(innerWidth / w, innerHeight / h)
    const size = { width: scale * w, height: scale * h }
    // The random part keeps two entries with the same address from sharing an id.
    const fallbackId = `${Math.random()}${source}`
    const element = await picture.creator?.({ id: id ?? fallbackId, source, ...size, x: 0, y: 0, isLocked: true })
    slideService.setSize(size, slideId)
    if (element) slideService.addElements([{ ...element, slideId }], slideId, false)
  }
  const slideIds = stageService.getSlideIds()
  await Promise.all(pictures.map((entry, index) => place(slideIds[index], entry)))

  // The stage fits its slides to their new sizes first.
  setTimeout(() => {
    const size = stageService.getSlideSize()
    const scale = Math.min(innerWidth / size.width, innerHeight / size.height)
    // Zoom is the width the slide shall have on screen, as a share of `ZOOM_BASE_WIDTH`.
    slideService.setSlideZoom((scale * size.width) / ZOOM_BASE_WIDTH, true)
    slideService.setSize(size)
    editPictureService.updateStatus(true)
  })
}
