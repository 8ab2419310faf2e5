import { mediaInsertOptions } from '../elements/media/mediaInsertOptions'
import type { TopicModel } from '../elements/topic/TopicModel'
import { IEditElementCommon } from '../host-interface/V2EditElementCommonAdapter'
import { orvuDepsContainer } from '../kernel/di/container'
import { serviceAccessor } from '../kernel/di/serviceAccessor'

async function describe(file: File) {
  const source = URL.createObjectURL(file)
  const [kind] = file.type.split('/')
  const type = kind === 'image' ? 'picture' : kind
  const common = { type, source, name: file.name, blob: file }
  if (type === 'picture') return { ...common, ...(await mediaInsertOptions.getImageFileSize(source)) }
  return type === 'video' ? { ...common, ...(await mediaInsertOptions.getVideoFileSize(source)) } : common
}

async function insert(files: File[], { ctrlElement: topic }: TopicModel, nodeId: string) {
  const elements = await Promise.all(files.map(describe))
  topic.insertMedia(await orvuDepsContainer.get(IEditElementCommon).insertMedia({ elements }), nodeId)
}

/** Lets the user choose pictures, sounds and videos for the selected node of the selected mind map. */
export class ChooseNodeMediaCommand {
  execute() {
    const topic = serviceAccessor.selectionService.getSelectedElements()[0] as unknown as TopicModel
    const [nodeId] = topic.ctrlElement.getSelectedIds()
    const input = document.createElement('input')
    input.type = 'file'
    input.multiple = true
    input.accept = mediaInsertOptions.getSupportMineTypes().join()
    input.onchange = () => void insert([...input.files!], topic, nodeId)
    input.click()
  }
}
