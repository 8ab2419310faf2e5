import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { SaveRecord } from '../../model/SaveRecord'
import { anyKind, nested, number, text } from '../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import type { RichText } from '../../text-layer/RichText'
import { RichTextView } from '../../text-layer/RichTextView'
import { brushColor } from '../brushStyle'
import { elementParser } from '../elementParser'

const { saveInfo } = EFieldType

class ShapeState {
  /** The brush of the outline. */
  @fieldType(saveInfo) static foreground: SaveRecord | undefined
  /** The brush inside. */
  @fieldType(saveInfo) static background: SaveRecord | undefined
  @fieldType(saveInfo) static opacity = 1
  /** SVG path data from the element's top left corner. */
  @fieldType(saveInfo) static path = ''
  /** Width of the outline. */
  @fieldType(saveInfo) static thickness: number | undefined
  @fieldType(saveInfo) static lineType: string | undefined
  @fieldType(saveInfo) static inlineText: RichText | undefined
}
class ShapeData extends ElementData<FieldsOf<typeof ShapeState>> {
  static StateField: object = ShapeState
}
class ShapeModel extends ElementModel<ShapeData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: ShapeData })
  }
}

function ShapeRenderer({ model: { data } }: { model: ShapeModel }) {
  const { width, height, path, opacity, thickness, lineType } = data.getData()
  const inlineText = data.getIn('inlineText')
  return (
    <div style={{ position: 'relative', width, height }}>
      <svg width={width} height={height} opacity={opacity} style={{ display: 'block', overflow: 'visible' }}>
        <path
          d={path}
          fill={brushColor(data.getIn('background')) ?? 'none'}
          stroke={lineType === 'None' ? 'none' : brushColor(data.getIn('foreground'))}
          strokeWidth={thickness}
        />
      </svg>
      {inlineText && (
        <div style={{ position: 'absolute', inset: 0 }}>
          <RichTextView richText={inlineText} width={width} height={height} padding={10} />
        </div>
      )}
    </div>
  )
}

export const ShapeComponent: ComponentDescriptor = {
  type: 'Shape',
  model: ShapeModel,
  renderer: ShapeRenderer,
  pureRenderer: false,
  saveInfoParser: [
    elementParser('Shape', {
      foreground: anyKind,
      background: anyKind,
      opacity: number(1),
      path: text,
      thickness: number(0),
      lineType: text,
      inlineText: nested(RichTextSaveInfoParser),
    }),
  ],
}
