import { colorBrushCreator } from '../../../model/brushes'
import { ElementData } from '../../../model/ElementData'
import { EWidgetType } from '../../../kernel/constants/EWidgetType'
import { EFieldType, fieldType, freshDefault } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import type { RichText } from '../../../text-layer/RichText'
import type { ELineType } from '../../../save-info/values/enums'
import {
  thicknessOf,
  type LineRecord,
  type PenSetting,
  type ShapeBrush,
  type ShapeGeometry,
  type ShapePath,
  type ShapePathsExtension,
  type Thickness,
} from '../records/ShapeRecord'

const { saveInfo, session } = EFieldType
const transparent = () => colorBrushCreator('rgba(255,255,255,0)')

class ShapeState {
  /** The stroke. */
  @fieldType(saveInfo) static foreground: ShapeBrush = freshDefault(transparent)
  /** The fill. */
  @fieldType(saveInfo) static background: ShapeBrush = freshDefault(transparent)
  @fieldType(saveInfo) static opacity = 1
  /** SVG path data from the element's top left corner. */
  @fieldType(saveInfo) static path = ''
  /** Room above and below the text. */
  @fieldType(saveInfo) static textMargin: Thickness = freshDefault(thicknessOf)
  /** Moves the text sideways. */
  @fieldType(saveInfo) static textContainerMargin: Thickness = freshDefault(thicknessOf)
  @fieldType(saveInfo) static textWidth: number | undefined
  /** How much larger than it is stored an effect has left the text. Its place is given at the stored size. */
  @fieldType(session) static textScale = 1
  /** Width of the stroke. */
  @fieldType(saveInfo) static thickness: number | undefined
  @fieldType(saveInfo) static line: LineRecord | undefined
  @fieldType(saveInfo) static inlineText: RichText | undefined
  @fieldType(saveInfo) static penSetting: PenSetting | undefined
  /** While one of its handles is dragged. */
  @fieldType(session) static isAdjusting: boolean | undefined
  @fieldType(saveInfo) static lineType: ELineType | undefined
  @fieldType(saveInfo) static geometry: ShapeGeometry | undefined
}

class ShapeAttributes {
  @fieldType(session) static ctrlForeground = true
  @fieldType(session) static ctrlRotate = true
  @fieldType(session) static ctrlBackground = true
  /** A shape is only touched where it is painted. */
  @fieldType(session) static elementConfig = { customCursor: true }
  @fieldType(session) static lineRotateOriginContext: object | undefined
}

type OwnFields = FieldsOf<typeof ShapeState> & FieldsOf<typeof ShapeAttributes>

/** Presets and freehand shapes; the fields that all shapes have. */
export class ShapeData<More extends object = object> extends ElementData<OwnFields & More> {
  static StateField: object = ShapeState
  static AttributeField: object = ShapeAttributes
}

class LineAttributes {
  @fieldType(session) static widgetType = EWidgetType.LINE
  @fieldType(session) static ctrlBackground = false
}

export class LineShapeData extends ShapeData {
  static AttributeField: object = LineAttributes
}

class ImportedState {
  @fieldType(saveInfo) static shapePaths: ShapePath[] | undefined
  @fieldType(saveInfo) static shapePathsExtension: ShapePathsExtension | undefined
}

/** A shape from a presentation file, drawn in several parts. */
export class PPTXShapeData extends ShapeData<FieldsOf<typeof ImportedState>> {
  static StateField: object = ImportedState
}

export class PPTXLineData extends PPTXShapeData {
  static AttributeField: object = LineAttributes
}
