/*
 * Builds a slide for a poem, with the page about the work and, if there is a recording, an audio
 * element, and puts it on the stage. The parts are all awaited first; only then does one
 * synchronous history step insert the slide, jump to it and clear the selection. A failure while
 * the parts are made therefore leaves the slides as they were.
 */
import { sdkAssets } from '../../../assets/sdkAssets'
import { recordStep } from '../../../editing/history/recordStep'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IComponentService } from '../../../kernel/ids/IComponentService'
import { poetryLogger } from '../poetryLogger'
import { classicalWorkElementCreator } from '../records/classicalWorkElementCreator'
import type { PoemToInsert } from '../works/preparePoem'

/** An empty slide. */
export const createPoetrySlide = (backgroundSource: string) =>
  serviceAccessor.stageService.createSlideSaveInfo({
    source: backgroundSource || sdkAssets.orvu_images_poetry_poetry_bg,
    _isBackgroundAlone: true,
  })

/** Nothing for a poem without a recording. */
export async function createRecitation({
  title,
  source,
}: Pick<PoemToInsert, 'title' | 'source'>): Promise<SaveRecord | undefined> {
  if (!source) return undefined
  const { creator } = await orvuDepsContainer.get(IComponentService).getComponent('Audio')
  // A missing creator costs only the recitation: the caller goes on with `[page]` alone. A
  // rejected `getComponent` is not caught here and stops the whole insertion.
  if (!creator) {
    poetryLogger().error('audio Component creator not found.')
    return undefined
  }
  const { hash, _extraInfo } = source
  const place = { x: 20, y: 228, width: 111, height: 64, metaWidth: 111, metaHeight: 64 }
  return creator({ ...place, name: title, source, hash, size: _extraInfo?.size, extension: '.mp3' })
}

/** Puts a slide about the poem behind the current one, and shows it. */
export async function insertPoetryPage(poem: PoemToInsert) {
  const { stageService, selectionService } = serviceAccessor
  const slide = await createPoetrySlide(poem.backgroundSource)
  if (!slide) throw new Error('The slide of the poem could not be made.')
  const page = await classicalWorkElementCreator(poem)
  const recitation = await createRecitation(poem)
  recordStep(() => {
    const [slideId] = stageService.insertSlides([{ ...slide, elements: recitation ? [page, recitation] : [page] }])
    // The jump comes before `updateSelectedPage`, because `getCurrSlideId()` has to name the new
    // slide by then.
    stageService.jumpSlideById(slideId)
    stageService.updateSelectedPage([stageService.getCurrSlideId()])
    selectionService.clearActiveElements()
  })
}
