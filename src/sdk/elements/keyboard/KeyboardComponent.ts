import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { keyboardLocale } from './keyboardLocale'
import { KeyboardRenderer } from './KeyboardRenderer'

class KeyboardModel extends ElementModel {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: ElementData })
  }
}

/** No courseware holds a keyboard: other elements show it, also those that are loaded at run time. */
export const KeyboardComponent: ComponentDescriptor = {
  type: 'Keyboard',
  model: KeyboardModel,
  renderer: KeyboardRenderer,
  locale: keyboardLocale,
}
