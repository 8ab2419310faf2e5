import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import { IModelService } from '../kernel/ids/IModelService'
import { IReferenceManager } from '../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../kernel/ids/ISaveInfoService'
import type { ElementModel } from '../model/ElementModel'
import { ElementsSaveInfoParser } from '../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { testKernel } from './testKernel'

/** Elements of one type as they go into a courseware file and come out of it. */
export function elementFile<Model extends ElementModel>(component: ComponentDescriptor) {
  const { get } = testKernel({ components: [component] })
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager: get(IReferenceManager) } }
  const show = (record: SaveRecord) => {
    get(IModelService).createModelByData(record.id!, record)
    return get(IModelService).getModelSync<Model>(record.id!)!
  }
  return {
    show,
    open: (stored: object) => show(ElementsSaveInfoParser.parse([{ [component.type]: stored }], options)!.elements[0]),
    save: ({ data }: Model) =>
      ElementsSaveInfoParser.deparse([data.toSaveInfo()], [], options).elements[0][component.type] as SaveRecord,
  }
}
