import { chunk } from 'lodash-es'
import type { PictureInsertion, PictureToInsert } from '@shared/playerMessages'
import { layOutPictures } from '@sdk/elements/picture/display-mode/pictureGrid'
import type { Size } from '@sdk/kernel/base/PositionInfo'
import { CoursewareDetailsAdapter } from '@sdk/courseware/requests/CoursewareDetailsAdapter'
import { saveProblem } from '@sdk/courseware/saveProblem'
import { orvuDepsContainer } from '@sdk/kernel/di/container'
import { serviceAccessor } from '@sdk/kernel/di/serviceAccessor'
import { ICoursewareService, type SyncResult } from '@sdk/kernel/ids/ICoursewareService'
import { IStorageService } from '@sdk/kernel/ids/IStorageService'
import { initOrvuPlay } from '@sdk/startup/initOrvuPlay'

/** More can't be made out on one page. */
const picturesAPage = 9

/** Adds the pictures on new pages at the courseware's end and saves it. Gives the number of the first new page. */
export async function insertPictures(container: HTMLElement, { vxFileUid, signingKey, pictures }: PictureInsertion) {
  const files = await explained(Promise.all(pictures.map(({ source }) => fetchPicture(source))), '有图片取不到了')
  const play = await explained(openInEditMode(container, vxFileUid, signingKey), '课件打不开')
  const { dataOperator } = await play.component.getComponent('Picture')
  const page = play.stage.getSlideSize()

  const records = await Promise.all(files.map((file) => dataOperator!.createPictureByFile!(file)))
  const pages = chunk(pictures, picturesAPage).map((group, number) =>
    placePictures(group, page).map((place, index) => ({ ...records[number * picturesAPage + index], ...place })),
  )
  const stage = serviceAccessor.stageService
  const storedIds = () => stage.getSlideIds().map((_, index) => stage.getSlideDataIdByIndex(index)!)
  const unsavedPages = new UnsavedPages(vxFileUid)
  const stored = storedIds()
  stage.deleteSlides(stage.getSlideIds().filter((_, index) => unsavedPages.has(stored[index])))
  const firstPage = stage.getSlideIds().length
  for (const elements of pages) {
    const slideId = await play.stage.addSlide({ index: stage.getSlideIds().length - 1 })
    serviceAccessor.slideService.addElements(elements, slideId)
  }
  unsavedPages.remember(storedIds().slice(firstPage))

  const save = () => new Promise<SyncResult>((resolve) => play.courseware.sync({ isForceSync: true, cb: resolve }))
  const saved = await save()
  if (!saved.isSuccess) throw new Error(saveProblem(saved))
  unsavedPages.remember([])
  const { files: savedFiles } = orvuDepsContainer.get(IStorageService).currentCourseware
  const missing = records.filter(({ source }) => !savedFiles.some(({ hash }) => hash === source.hash))
  if (missing.length > 0) {
    // The others would come a second time when the teacher tries again without these.
    stage.deleteSlides(stage.getSlideIds().slice(firstPage))
    await save()
    // Their bytes were here a moment ago, so only their size can have kept them out.
    throw new Error(`有 ${missing.length} 张图片太大，课件里放不下`)
  }
  return firstPage + 1
}

/** What couldn't be saved earlier is taken up, but not when the courseware was changed elsewhere since. */
async function openInEditMode(container: HTMLElement, vxpakId: string, coursewareSigningKey: string) {
  const { version } = await new CoursewareDetailsAdapter().fetch({ vxpakId })
  return initOrvuPlay({
    container,
    editMode: 'edit',
    dataProvider: { type: 'fetch', options: { accessType: 'normal', vxpakId, version } },
    options: { isAuth: true, coursewareSigningKey, analyticsReport: {} },
  })
}

/**
 * The pages of an attempt that failed wait on this machine with all other edits. The teacher was told that they are not
 * in, so the next attempt begins without them.
 */
class UnsavedPages {
  private readonly key: string

  constructor(vxFileUid: string) {
    this.key = `unsaved picture pages of ${vxFileUid}`
  }

  has(storedId: string): boolean {
    const isUnsaved = orvuDepsContainer.get(ICoursewareService).isNeedToPush()
    return isUnsaved && (localStorage.getItem(this.key) ?? '').split(' ').includes(storedId)
  }

  remember(storedIds: string[]) {
    if (storedIds.length > 0) localStorage.setItem(this.key, storedIds.join(' '))
    else localStorage.removeItem(this.key)
  }
}

/** Puts what the teacher should know in place of an error. */
const explained = <Result>(work: Promise<Result>, problem: string) =>
  work.catch((cause: unknown) => {
    throw new Error(problem, { cause })
  })

async function fetchPicture(source: string) {
  const reply = await fetch(source)
  if (!reply.ok) throw new Error(`The picture ${source} was refused with ${reply.status}.`)
  const picture = await reply.blob()
  return new File([picture], 'picture.png', { type: picture.type })
}

/** Boxes are those of the unturned pictures, which turn about their middle. */
export function placePictures(pictures: Omit<PictureToInsert, 'source'>[], page: Size) {
  const isLying = ({ rotation }: { rotation: number }) => rotation % 180 !== 0
  const turn = <Box extends Size>(box: Box) => ({ ...box, width: box.height, height: box.width })
  const seen = pictures.map((picture) => (isLying(picture) ? turn(picture) : picture))
  return layOutPictures(seen, page).map((box, index) => {
    const picture = pictures[index]
    const { x, y, width, height } = box!
    const size = isLying(picture) ? turn({ width, height }) : { width, height }
    const place = { x: x + (width - size.width) / 2, y: y + (height - size.height) / 2 }
    return { ...place, ...size, rotation: ((picture.rotation % 360) + 360) % 360 }
  })
}
