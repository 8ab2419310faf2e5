import type { CSSProperties } from 'react'
import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { BaseModel, type ModelInit } from '../../../model/BaseModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import { ModelData, type FieldsOf } from '../../../model/ModelData'
import './PictureDisplay.css'

const { session } = EFieldType

class TagState {
  @fieldType(session) static slotName = 'TagComponent'
  @fieldType(session) static slotType = 'default'
  /** Address of the tag's picture. Empty without a tag. */
  @fieldType(session) static source = ''
}

class TagData extends ModelData<FieldsOf<typeof TagState>> {
  static StateField: object = TagState
}

class TagComponentModel extends BaseModel<TagData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: TagData })
  }
}

/** In the corner of a picture, or smaller in that of one of several beside each other. */
export function tagPlace(columns = 1): CSSProperties {
  const [inset, size] = [32 / columns, 180 / columns]
  return { top: inset, left: inset, width: size, height: size }
}

/** Stays in the corner of the page however the picture is zoomed and turned. */
function TagBox({ model }: { model: TagComponentModel }) {
  const source = model.data.get('source')
  return source ? <img className="orvu-picture-tag" src={source} alt="" style={tagPlace()} /> : null
}

export const TagComponent: ComponentDescriptor = { type: 'TagComponent', model: TagComponentModel, renderer: TagBox }
