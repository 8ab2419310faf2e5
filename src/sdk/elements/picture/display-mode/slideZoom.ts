import { clamp } from 'lodash-es'
import { ZOOM_BASE_WIDTH } from '../../../core/slide/SlideData'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IEventService } from '../../../kernel/ids/IEventService'
import { fitScale } from './pictureGrid'

const LARGEST_LEVEL = 5
/** Zooms that differ by less look the same. */
const ZOOM_PRECISION = 0.001

const nextTurn = () => new Promise((resolve) => setTimeout(resolve))

/** The zoom at which the current slide, turned by so many degrees, fills the stage. */
function fitZoom(rotation: number): number {
  const { stageService } = serviceAccessor
  const slide = stageService.getSlideSize()
  return (fitScale(slide, stageService.getSize(), rotation) * slide.width) / ZOOM_BASE_WIDTH
}

/** Shows the whole slide. */
export function fitSlide() {
  const { stageService, slideService } = serviceAccessor
  // Each slide has a size of its own, so the same zoom is another one for the next slide.
  slideService.setSlideZoom(fitZoom(stageService.getSlideRotation()), true)
  stageService.setSlideScrollOffset({ x: 0, y: 0 })
}

/** A quarter to the left. */
export async function turnSlide() {
  const { stageService } = serviceAccessor
  const rotation = stageService.getSlideRotation() - 90
  stageService.setSlideRotation(rotation)
  await nextTurn()
  tellTransform(rotation, 1, { left: 0, top: 0 })
}

/** Up to five times as large as the stage, and the middle stays where it is. */
export async function zoomSlide(step: 1 | -1) {
  const { stageService, slideService } = serviceAccessor
  const rotation = stageService.getSlideRotation()
  const fitted = fitZoom(rotation)
  const current = slideService.getSlideZoom()
  const level = clamp(Math.round(current / fitted) + step, 1, LARGEST_LEVEL)
  if (Math.abs(current - fitted * level) < ZOOM_PRECISION) return

  const scrollBox = stageService.getStageRef()!
  const range = () => ({
    x: scrollBox.scrollWidth - scrollBox.clientWidth,
    y: scrollBox.scrollHeight - scrollBox.clientHeight,
  })
  const before = range()
  const ratio = {
    x: before.x > 0 ? scrollBox.scrollLeft / before.x : 0.5,
    y: before.y > 0 ? scrollBox.scrollTop / before.y : 0.5,
  }
  slideService.setSlideZoom(fitted * level)
  await nextTurn()
  const after = range()
  const scroll = { left: ratio.x * after.x, top: ratio.y * after.y }
  scrollBox.scrollTo(scroll)
  tellTransform(rotation, level, scroll)
}

/** Hosts show the same on other screens. The transform is a matrix of three rows. */
function tellTransform(rotation: number, scale: number, { left, top }: { left: number; top: number }) {
  const slideIndex = serviceAccessor.stageService.getCurrSlideIndex()
  const transform = [scale, 0, left, 0, scale, top, 0, 0, 1]
  orvuDepsContainer.get(IEventService).emit('slide.transform', { slideIndex, rotation, transform })
}
