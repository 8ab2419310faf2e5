import { ZOOM_BASE_WIDTH } from '../../core/slide/SlideData'
import { orvuDepsContainer } from '../../kernel/di/container'
import type { IComponentService } from '../../kernel/ids/IComponentService'
import { IEditPictureService } from '../../kernel/ids/IEditPictureService'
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

  for (let index = 0; index < pictures.length - 1; index++) await stageService.addSlide({ index })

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
    const scale = Math.min(innerWidth / w, innerHeight / h)
    const size = { width: scale * w, height: scale * h }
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
    slideService.setSlideZoom((scale * size.width) / ZOOM_BASE_WIDTH, true)
    slideService.setSize(size)
    editPictureService.updateStatus(true)
  })
}
