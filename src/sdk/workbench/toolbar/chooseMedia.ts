import type { TopicModel } from '../../elements/topic/TopicModel'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { mediaInsertOptions } from '../../kernel/media/mediaInsertOptions'
import { host } from '../host'

async function describe(file: File) {
  const source = URL.createObjectURL(file)
  const [kind] = file.type.split('/')
  const type = kind === 'image' ? 'picture' : kind
  const common = { type, source, name: file.name, blob: file }
  if (type === 'picture') return { ...common, ...(await mediaInsertOptions.getImageFileSize(source)) }
  return type === 'video' ? { ...common, ...(await mediaInsertOptions.getVideoFileSize(source)) } : common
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
  return chosen
    .then((files) => Promise.all(files.map(describe)))
    .then((elements) => host().editor.element.common.insertMedia({ elements, insertInSlide }))
}

export const insertMedia = () => void chooseMedia({ insertInSlide: true })

/** For the selected node of the selected mind map. */
export class ChooseNodeMediaCommand {
  async execute() {
    const topic = serviceAccessor.selectionService.getSelectedElements()[0] as unknown as TopicModel
    const [nodeId] = topic.ctrlElement.getSelectedIds()
    topic.ctrlElement.insertMedia(await chooseMedia(), nodeId)
  }
}
