import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'

/** An element of a type that nobody registered: it keeps its place and all common fields. */
export class DefaultElementModel extends ElementModel {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: ElementData })
  }
}

export function DefaultElementRenderer({ model }: { model: ElementModel }) {
  return <div style={{ whiteSpace: 'nowrap' }}>元素暂不支持: {model.data.get('_type')}</div>
}

export const Default: ComponentDescriptor = {
  type: 'Default',
  model: DefaultElementModel,
  renderer: DefaultElementRenderer,
}
