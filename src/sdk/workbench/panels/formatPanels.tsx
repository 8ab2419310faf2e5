import { Button } from 'antd'
import type { PictureEditableProperty } from '../../elements/picture/PictureController'
import { lineFrames } from '../../elements/picture/pictureRecords'
import { lineMenuGeometryTypes } from '../../elements/shape/records/shapeTypes'
import { TableLineType, TableSkinKey } from '../../elements/table/records/tableRecords'
import { tableSkins } from '../../elements/table/records/tableSkins'
import { BranchType, ExpandBehavior, MindType, type SkinType } from '../../elements/topic/records/topicRecords'
import { topicSkinPresets } from '../../elements/topic/skins/topicSkinPresets'
import type { TopicModel } from '../../elements/topic/TopicModel'
import { sdkIcons } from '../../icons/sdkIcons'
import { PropertyPanelRefresh } from '../../kernel/ids/IPropertyPanelProvider'
import { ELineType } from '../../save-info/values/enums'
import { MarkerStyle } from '../../text-engine/values/enums'
import { lineSpaceMap, markerStyleMap } from '../../text-layer/formatting/textPropertyMaps'
import { host } from '../host'
import { FontList } from './FontList'
import { choices, color, list, number, when, type Control, type Properties } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { LinePicture } from './LinePicture'

const { text: icons } = sdkIcons

const markerNames: Record<MarkerStyle, string> = {
  None: '无',
  Circle: '● 圆点',
  Rect: '■ 方块',
  Box: '▶ 三角',
  Square: '★ 星形',
  LowerLatin: 'a. b. c.',
  UpperLatin: 'A. B. C.',
  Decimal: '1. 2. 3.',
  Decimal1: '(1) (2) (3)',
  Decimal2: '① ② ③',
  Tick: '✓ 对勾',
}

const percent = { min: 0, max: 100, scale: 100, suffix: '%' }

const verticalAlign = choices([
  { name: '靠上', picture: <icons.topAlign />, format: { verticalTextAlignment: 0 } },
  { name: '居中', picture: <icons.centerAlign />, format: { verticalTextAlignment: 1 } },
  { name: '靠下', picture: <icons.bottomAlign />, format: { verticalTextAlignment: 2 } },
])

const textPanel: FormatPanel = {
  key: 'TextPropertyPanel',
  name: '文本',
  level: PropertyPanelRefresh.Partial,
  isFor: ({ id, type }) =>
    ['Table', 'Topic'].includes(type) || host().editor.element.Text.canEditText([{ id }]).includes(true),
  activated: (activate) => host().on('element.textInput.selectChange', activate),
  controls: {
    字体: (formats) => <FontList {...formats} />,
    字号: number('fontSize', { min: 1, max: 400 }),
    颜色: color('foreground'),
    样式: choices([
      { name: '加粗', picture: <icons.bold />, format: { bold: true }, otherwise: { bold: false } },
      { name: '倾斜', picture: <icons.italic />, format: { italic: true }, otherwise: { italic: false } },
      { name: '下划线', picture: <icons.underline />, format: { underline: true }, otherwise: { underline: false } },
    ]),
    对齐: choices([
      { name: '左对齐', picture: <icons.leftAlign />, format: { align: 0 } },
      { name: '居中', picture: <icons.middleAlign />, format: { align: 2 } },
      { name: '右对齐', picture: <icons.rightAlign />, format: { align: 1 } },
    ]),
    行距: list(
      'lineSpace',
      Object.keys(lineSpaceMap)
        .map(Number)
        .sort((one, other) => one - other)
        .map((value) => ({ value, label: `${value} 倍` })),
    ),
    列表: list(
      'markerStyle',
      markerStyleMap.map((style, value) => ({ value, label: markerNames[style] })),
    ),
    方向: choices([
      { name: '横排', picture: <icons.directionHorizontal />, format: { arrangeType: 0 } },
      { name: '竖排', picture: <icons.directionVerticalLeft />, format: { arrangeType: 1 } },
      { name: '竖排，从左到右', picture: <icons.directionVerticalRight />, format: { arrangeType: 2 } },
    ]),
  },
}

const lineNames: [ELineType, string][] = [
  [ELineType.Normal, '实线'],
  [ELineType.Dash, '短虚线'],
  [ELineType.DotDash, '虚线'],
  [ELineType.LongDash, '点划线'],
  [ELineType.StartArrow, '起点箭头'],
  [ELineType.EndArrow, '终点箭头'],
  [ELineType.DoubleArrow, '双向箭头'],
  [ELineType.StartDotArrow, '起点虚线箭头'],
  [ELineType.EndDotArrow, '终点虚线箭头'],
  [ELineType.DoubleDotArrow, '双向虚线箭头'],
]
const lineTypes = lineNames.map(([lineType, name]) => ({
  name,
  picture: <LinePicture lineType={lineType} />,
  format: { lineType },
}))
const outlineTypes = choices(lineTypes.slice(0, 4))
const arrowedLineTypes = choices(lineTypes)

const isLine = ({ geometryType }: Properties) => lineMenuGeometryTypes.includes(geometryType as string)
const hasInside = (shape: Properties) => !isLine(shape)

/** Outlines have no ends. They are solid until they get a type. */
const shapeLineType: Control = ({ values, change }) => {
  const lineType = values.lineType === ELineType.None ? ELineType.Normal : values.lineType
  return (isLine(values) ? arrowedLineTypes : outlineTypes)({ values: { lineType }, change })
}

const shapePanel: FormatPanel = {
  key: 'ShapePropertyPanel',
  name: '形状',
  isFor: ({ type }) => type === 'Shape',
  controls: {
    填充颜色: when(hasInside, color('fill', { canBeClear: true })),
    线条颜色: color('stroke', { canBeClear: true }),
    线条粗细: number('strokeWidth', { min: 0, max: 100 }),
    线型: shapeLineType,
    不透明度: number('shapeOpacity', percent),
    文字位置: when(hasInside, verticalAlign),
  },
}

/** A look by its name and its two main colours. */
const skinLabel = (name: string, top: string, bottom: string) => (
  <>
    <i className="workbench-swatch" style={{ background: `linear-gradient(${top} 50%, ${bottom} 50%)` }} />
    {name}
  </>
)

const tableSkinNames: Record<TableSkinKey, string> = {
  None: '无',
  Gray: '灰色',
  Blue: '蓝色',
  Red: '红色',
  Yellow: '黄色',
  Dark: '深色',
}

const tablePanel: FormatPanel = {
  key: 'TablePropertyPanel',
  name: '表格',
  isFor: ({ type }) => type === 'Table',
  controls: {
    样式: list(
      'skinKey',
      Object.values(TableSkinKey).map((value) => {
        const { headerFill, rowSkins } = tableSkins[value]
        return { value, label: skinLabel(tableSkinNames[value], headerFill?.color, rowSkins[0].fill?.color) }
      }),
    ),
    单元格颜色: color('fill', { canBeClear: true }),
    边框: list('borderStyle', [
      { value: TableLineType.None, label: '无' },
      { value: TableLineType.Solid, label: '实线' },
      { value: TableLineType.Dotted, label: '短虚线' },
      { value: TableLineType.Dashed, label: '虚线' },
    ]),
    边框颜色: color('stroke'),
    边框粗细: number('strokeWidth', { min: 1, max: 20 }),
    文字位置: verticalAlign,
  },
}

const mapSkinNames: Record<SkinType, string> = {
  BlueSkin: '蓝色',
  WhiteSkin: '白色',
  RedSkin: '红色',
  OrangeSkin: '橙色',
  PurpleSkin: '紫色',
  GraySkin: '灰色',
  TransparentSkin: '无边框',
  UnderlineSkin: '下划线',
}

/** The look of a mind map is changed through its controller. */
function ofMap(control: Control, write: (map: TopicModel['ctrlElement'], value: never) => void): Control {
  return ({ values }) =>
    control({
      values,
      change(properties) {
        const [value] = Object.values(properties)
        const { stage, editor } = host()
        for (const id of stage.getActElements())
          write((editor.stage.getElementModel(id) as unknown as TopicModel).ctrlElement, value as never)
      },
    })
}

const topicPanel: FormatPanel = {
  key: 'TopicPropertyPanel',
  name: '导图',
  isFor: ({ type }) => type === 'Topic',
  controls: {
    布局: ofMap(
      list('type', [
        { value: MindType.BrainMap, label: '思维导图' },
        { value: MindType.Fishbone, label: '鱼骨图' },
        { value: MindType.Organization, label: '组织结构图' },
      ]),
      (map, type: MindType) => map.changeMindType(type),
    ),
    样式: ofMap(
      list(
        'skinType',
        topicSkinPresets.map(({ skin: { skinType, treeFill, firstLevelNodeFill } }) => ({
          value: skinType,
          label: skinLabel(mapSkinNames[skinType], treeFill, firstLevelNodeFill),
        })),
      ),
      (map, skinType: SkinType) => map.setSkin(topicSkinPresets.find(({ skin }) => skin.skinType === skinType)!.skin),
    ),
    线条: ofMap(
      list('branchType', [
        { value: BranchType.Ellipse, label: '弧线' },
        { value: BranchType.Brace, label: '括号' },
        { value: BranchType.PolyLineWithRadius, label: '圆角折线' },
        { value: BranchType.StraightLine, label: '直线' },
        { value: BranchType.BiasWithRadius, label: '圆角斜线' },
        { value: BranchType.None, label: '无' },
      ]),
      (map, branchType: BranchType) => map.setBranch(branchType),
    ),
    展开方式: ofMap(
      list('expandBehavior', [
        { value: ExpandBehavior.ByLevel, label: '逐层展开' },
        { value: ExpandBehavior.ByNode, label: '逐个展开' },
      ]),
      (map) => map.toggleExpandBehavior(),
    ),
  },
}

/** Hosts give a picture's frame as a whole. */
const ofFrame =
  (control: Control): Control =>
  ({ values, change }) => {
    const frame = (values as PictureEditableProperty).style?.pictureRahmenStyle
    const { rahmenStyle = 'EmptyFrame', lineRahmenThickness = 3, lineRahmenBrush } = frame ?? {}
    const shown = { rahmenStyle, lineRahmenThickness, color: lineRahmenBrush?.color ?? '#000000' }
    return control({
      values: shown,
      change(properties) {
        const { color: lineColor, ...line } = { ...shown, ...properties }
        change({ style: { pictureRahmenStyle: { ...frame, ...line, lineRahmenBrush: { color: lineColor } } } })
      },
    })
  }

const isLineFrame = ({ rahmenStyle }: Properties) => lineFrames[rahmenStyle as string] !== undefined

const picturePanel: FormatPanel = {
  key: 'PicturePropertyPanel',
  name: '图片',
  isFor: ({ type }) => type === 'Picture',
  controls: {
    边框: ofFrame(
      list('rahmenStyle', [
        { value: 'EmptyFrame', label: '无' },
        { value: 'NormalFrame', label: '实线' },
        { value: 'DotDashFrame', label: '虚线' },
        { value: 'LongDashFrame', label: '点划线' },
        { value: 'RectFrame', label: '白色相框' },
        { value: 'RoundRectFrame', label: '圆角相框' },
        { value: 'EllipseFrame', label: '椭圆相框' },
      ]),
    ),
    线条颜色: ofFrame(when(isLineFrame, color('color'))),
    线条粗细: ofFrame(when(isLineFrame, number('lineRahmenThickness', { min: 1, max: 40 }))),
    不透明度: number('alpha', percent),
    背景: () => <Button onClick={() => host().editor.element.Picture.mattingPicture()}>去除背景</Button>,
  },
}

/** Figures take the colour where they are clicked. */
const fillTool: Control = () =>
  color('fill')({ values: {}, change: ({ fill }) => host().editor.element.Geometry.startFilling(fill as string) })

const geometryPanel: FormatPanel = {
  key: 'GeometryPropertyPanel',
  name: '图形',
  isFor: ({ type }) => type === 'GeometryElement',
  controls: {
    线条颜色: color('strokeColor'),
    线条粗细: number('strokeThickness', { min: 1, max: 40 }),
    线型: outlineTypes,
    点击填充: fillTool,
    顶点标注: () => <Button onClick={() => host().editor.element.Geometry.startMark()}>编辑标注</Button>,
  },
}

export const formatPanels = [shapePanel, tablePanel, topicPanel, picturePanel, geometryPanel, textPanel]
