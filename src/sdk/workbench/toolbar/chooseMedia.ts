import { message } from 'antd'
import type { TopicModel } from '../../elements/topic/TopicModel'
import type { Size } from '../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { emptyMedia } from '../../kernel/media/createMediaElement'
import { mediaInsertOptions } from '../../kernel/media/mediaInsertOptions'
import type { MediaRequest } from '../../kernel/media/prepareMediaInsert'
import { loadImage } from '../../kernel/utils/pictures'
import { host } from '../host'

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
  return !medium.canPlayType(mime) || error.message.includes('NO_SUPPORTED_STREAMS')
}

/** More than any screen shows of a photo, also when it is enlarged. */
const MOST_PIXELS = 24_000_000

/** Photos of a hundred megapixels would hold up each slide that shows them, and the list of slides. */
async function withoutExcess(file: File, image: HTMLImageElement): Promise<File> {
  const { naturalWidth, naturalHeight } = image
  const scale = Math.sqrt(MOST_PIXELS / (naturalWidth * naturalHeight))
  if (scale >= 1 || file.type !== 'image/jpeg') return file
  const canvas = new OffscreenCanvas(Math.round(naturalWidth * scale), Math.round(naturalHeight * scale))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return new File([await canvas.convertToBlob({ type: file.type, quality: 0.92 })], file.name, { type: file.type })
}

/** Nothing for a file that the page can't show. What is larger than the slide is fitted to it. */
async function describe(file: File): Promise<MediaRequest | undefined> {
  const source = URL.createObjectURL(file)
  const mime = file.type || (await mediaInsertOptions.getRealFileType(file))?.mime
  const common = { source, name: file.name, blob: file }
  const fitted = ({ width, height }: Size) => mediaInsertOptions.adjustSize(width, height)
  switch (mime?.split('/')[0]) {
    case 'image': {
      const image = await loadImage(source).catch(() => undefined)
      if (!image) return undefined
      const blob = await withoutExcess(file, image)
      return { ...common, blob, source: URL.createObjectURL(blob), type: 'picture', ...fitted(image) }
    }
    case 'video':
      if (!(await holds('video', file, source))) return undefined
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
  if (unreadable.length > 0) void message.warning(`无法插入：${unreadable.map(({ name }) => name).join('、')}`)
  return requests.filter((request) => request !== undefined)
}

const audioSize: Size = { width: 111, height: 64 }
const STEP = 24

/** Into the middle of the slide, each a step beside the one before. */
function inMiddle(requests: MediaRequest[]): MediaRequest[] {
  const slide = serviceAccessor.slideService.getSize()
  return requests.map((request, index) => {
    const { width, height } = { ...audioSize, ...request }
    return { ...request, x: (slide.width - width) / 2 + index * STEP, y: (slide.height - height) / 2 + index * STEP }
  })
}

/** Onto the slide, or else for the caller. */
async function makeElements(files: File[], insertInSlide: boolean) {
  const elements = await describeAll(files)
  const placed = insertInSlide ? inMiddle(elements) : elements
  return host().editor.element.common.insertMedia({ elements: placed, insertInSlide })
}

/** Lets the user choose pictures, sounds and videos, and makes elements of them. */
function chooseMedia({ insertInSlide = false } = {}) {
  const input = document.createElement('input')
  input.type = 'file'
  input.multiple = true
  input.accept = mediaInsertOptions.getSupportMineTypes().join()
  const chosen = new Promise<File[]>((resolve) => {
    input.onchange = () => resolve([...input.files!])
  })
  input.click()
  return chosen.then((files) => makeElements(files, insertInSlide))
}

export const insertMedia = () => void chooseMedia({ insertInSlide: true })
export const insertFiles = (files: File[]) => void makeElements(files, true)

/** For the selected node of the selected mind map. */
export class ChooseNodeMediaCommand {
  async execute() {
    const topic = serviceAccessor.selectionService.getSelectedElements()[0] as unknown as TopicModel
    const [nodeId] = topic.ctrlElement.getSelectedIds()
    topic.ctrlElement.insertMedia(await chooseMedia(), nodeId)
  }
}
