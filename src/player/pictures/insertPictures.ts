import { chunk } from 'lodash-es'
import type { PictureInsertion, PictureToInsert } from '@shared/playerMessages'
import { layOutPictures } from '@sdk/elements/picture/display-mode/pictureGrid'
import type { Size } from '@sdk/kernel/base/PositionInfo'
import { serviceAccessor } from '@sdk/kernel/di/serviceAccessor'
import type { SyncResult } from '@sdk/kernel/ids/ICoursewareService'
import { initOrvuPlay } from '@sdk/startup/initOrvuPlay'
import { saveProblem } from '@sdk/courseware/saveProblem'

/** More can't be made out on one page. */
const picturesAPage = 9

/** Adds the pictures on new pages at the courseware's end and saves it. Gives the number of the first new page. */
export async function insertPictures(container: HTMLElement, { vxFileUid, signingKey, pictures }: PictureInsertion) {
  const files = await explained(Promise.all(pictures.map(({ source }) => fetchPicture(source))), '有图片取不到了')
  const starting = initOrvuPlay({
    container,
    editMode: 'edit',
    dataProvider: { type: 'fetch', options: { accessType: 'normal', vxpakId: vxFileUid } },
    options: { isAuth: true, coursewareSigningKey: signingKey, analyticsReport: {} },
  })
  const play = await explained(starting, '课件打不开')
  const { dataOperator } = await play.component.getComponent('Picture')
  const firstPage = play.stage.getSlideIds().length + 1
  const page = play.stage.getSlideSize()

  const entries = pictures.map((picture, index) => ({ ...picture, file: files[index] }))
  for (const group of chunk(entries, picturesAPage)) {
    const records = await Promise.all(group.map(({ file }) => dataOperator!.createPictureByFile!(file)))
    const slideId = await play.stage.addSlide({ index: play.stage.getSlideIds().length - 1 })
    const places = placePictures(group, page)
    serviceAccessor.slideService.addElements(
      records.map((record, index) => ({ ...record, ...places[index] })),
      slideId,
    )
  }

  const saved = await new Promise<SyncResult>((resolve) => play.courseware.sync({ isForceSync: true, cb: resolve }))
  if (!saved.isSuccess) throw new Error(saveProblem(saved))
  // Their bytes were here a moment ago, so only their size can have kept them out.
  if (saved.unsendableFiles) throw new Error(`有 ${saved.unsendableFiles} 张图片太大，课件里放不下`)
  return firstPage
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
