import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ModelData } from './ModelData'

export interface ModelInit {
  initData: SaveRecord
  id: string
}

/** What the model pool holds: an id and the store of its fields. */
export class BaseModel<Data extends ModelData = ModelData> {
  id: string
  data: Data

  constructor({
    initData,
    id,
    dataConstructor,
  }: ModelInit & { dataConstructor: new (initData: SaveRecord, id: string) => Data }) {
    this.id = id
    this.data = new dataConstructor(initData, id)
    this.data.setId(id)
  }
}
