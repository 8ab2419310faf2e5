import { recordStep } from '../../editing/history/recordStep'
import type { TopicModel } from '../../elements/topic/TopicModel'
import type { Size } from '../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { emptyMedia } from '../../kernel/media/createMediaElement'
import { mediaInsertOptions } from '../../kernel/media/mediaInsertOptions'
import type { MediaRequest } from '../../kernel/media/prepareMediaInsert'
import { refuse } from '../choosePicture'
import { host } from '../host'
import { readPicture } from '../readPicture'

const loadingError = (medium: HTMLMediaElement, source: string) =>
  new Promise<MediaError | null>((resolve) => {
    medium.addEventListener('loadedmetadata', () => resolve(null), { once: true })
    medium.addEventListener('error', () => resolve(medium.error), { once: true })
    medium.src = source
  })

/**
 * Whether there is a sound or a film in the file. Kinds that this browser doesn't know count too, as the courseware
 * service makes them playable; a file of a known kind that can't be opened is damaged.
 */
async function holds(kind: 'audio' | 'video', file: File, source: string): Promise<boolean> {
  const medium = document.createElement(kind)
  const error = await loadingError(medium, source)
  emptyMedia(medium)
  if (!error) return true
  const { mime = '' } = (await mediaInsertOptions.getRealFileType(file)) ?? {}
  if (!/^(audio|video)\//.test(mime)) return false
  // The browser says nothing of this one, but opens it as it does its successor.
  const known = mime === 'video/quicktime' ? 'video/mp4' : mime
  return !medium.canPlayType(known) || error.message.includes('NO_SUPPORTED_STREAMS')
}

/** Browsers know every kind of picture in WebM files, so one without any is a recording of sound. */
async function isRecordedSound(mime: string, source: string): Promise<boolean> {
  if (mime !== 'video/webm') return false
  const medium = document.createElement('video')
  const isSound = !(await loadingError(medium, source)) && medium.videoWidth === 0
  emptyMedia(medium)
  return isSound
}

/** Nothing for a file that the page can't show. What is larger than the slide is fitted to it. */
async function describe(file: File): Promise<MediaRequest | undefined> {
  const source = URL.createObjectURL(file)
  const mime = file.type || (await mediaInsertOptions.getRealFileType(file))?.mime
  const common = { source, name: file.name, blob: file }
  const fitted = ({ width, height }: Size) => mediaInsertOptions.adjustSize(width, height)
  switch (mime?.split('/')[0]) {
    case 'image': {
      const picture = await readPicture(file)
      return picture && { ...common, blob: picture.file, source: picture.source, type: 'picture', ...fitted(picture) }
    }
    case 'video':
      if (!(await holds('video', file, source))) return undefined
      if (await isRecordedSound(mime, source)) return { ...common, type: 'audio' }
      return { ...common, type: 'video', ...fitted(await mediaInsertOptions.getVideoFileSize(source)) }
    case 'audio':
      return (await holds('audio', file, source)) ? { ...common, type: 'audio' } : undefined
    default:
      return undefined
  }
}

/** Names the files that are left out. */
async function describeAll(files: File[]): Promise<MediaRequest[]> {
  const requests = await Promise.all(files.map(describe))
  const unreadable = files.filter((_, index) => !requests[index])
  if (unreadable.length > 0) refuse(unreadable)
  return requests.filter((request) => request !== undefined)
}

const audioSize: Size = { width: 111, height: 64 }
const STEP = 24

/** Into the middle of the slide, each a step beside the one before. */
function inMiddle(requests: MediaRequest[], slide: Size): MediaRequest[] {
  return requests.map((request, index) => {
    const { width, height } = { ...audioSize, ...request }
    return { ...request, x: (slide.width - width) / 2 + index * STEP, y: (slide.height - height) / 2 + index * STEP }
  })
}

const makeElements = (elements: MediaRequest[]) => host().editor.element.common.insertMedia({ elements })

/** Large files take their time. They come onto the slide that is shown now, and disturb nobody who has gone on. */
async function insertInSlide(files: File[]) {
  const { selectionService, slideService, stageService } = serviceAccessor
  const slideId = stageService.getCurrSlideId()
  const selectedIds = selectionService.getSelectedElementIds()
  const { modelsData } = await makeElements(inMiddle(await describeAll(files), slideService.getSize(slideId)))
  // On a slide that was deleted meanwhile nobody would see them, but they would be the next step to undo.
  if (stageService.indexOfSlide(slideId) < 0) return
  const isWaitedFor =
    stageService.getCurrSlideId() === slideId && selectionService.getSelectedElementIds() === selectedIds
  recordStep(() => slideService.addElements(modelsData, slideId, isWaitedFor))
}

function chooseFiles() {
  const input = document.createElement('input')
  input.type = 'file'
  input.multiple = true
  input.accept = mediaInsertOptions.getSupportMineTypes().join()
  const chosen = new Promise<File[]>((resolve) => {
    input.onchange = () => resolve([...input.files!])
  })
  input.click()
  return chosen
}

/** Lets the user choose pictures, sounds and videos. */
export const insertMedia = () => void chooseFiles().then(insertInSlide)
export const insertFiles = (files: File[]) => void insertInSlide(files)

/** For the selected node of the selected mind map. */
export class ChooseNodeMediaCommand {
  async execute() {
    const topic = serviceAccessor.selectionService.getSelectedElements()[0] as unknown as TopicModel
    const [nodeId] = topic.ctrlElement.getSelectedIds()
    topic.ctrlElement.insertMedia(await makeElements(await describeAll(await chooseFiles())), nodeId)
  }
}
