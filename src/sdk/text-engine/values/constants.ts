import { List } from './collections'
import { PropertyType } from './enums'
import { UndoRedoProvider } from './UndoRedoProvider'

const fontSizeRange = { min: 1, max: 500 }

/** Defaults that every editor of the page shares. */
export const EditorDefaults = {
  DefaultBrush: 'black',
  DefaultFontFamily: '微软雅黑',
  DefaultFontSize: 40,
  /** The history of every document that has none of its own. */
  UndoRedo: new UndoRedoProvider(),
  /** Geometric tolerance, for callers that need one: the geometry values themselves compare exactly. */
  Epsilon: 0.00001,
  /** Paragraph delimiter: two entries of the char list. */
  NewLine: '\r\n',
  Tab: '\t',
  /** Stands for an embedded element wherever plain text is made from chars. */
  UnkonwnChar: '\uFFFD',
  PxToPound: 0.75,
  /** Points. */
  get MinFontSize() {
    return fontSizeRange.min
  },
  /** Points. */
  get MaxFontSize() {
    return fontSizeRange.max
  },
  SetFontSizeRange(min: number, max: number) {
    fontSizeRange.min = min
    fontSizeRange.max = max
  },
  /** Stacking order of the drawn groups of a run. */
  Layer: { Transform: 0, Normal: 1, Shadow: 2, Fill: 3 },
} as const

export const LayoutConstants = {
  /** One indent level moves a paragraph by 1.4 times this many px. */
  IndentChangeStep: 24,
  MaxIndentLevel: 8,
  FontSizeChangeStep: 1,
  RenderEpsilon: 0.001,
  /** Px: the line length of text that must not wrap. */
  MaxWidth: 32000,
  /** Takes the place of a delimiter char in the phrase scan and belongs to no phrase. */
  NotChar: '\uFFFE',
  /** Share of a line's extra spacing that goes to one side of its text; the rest goes to the other. */
  LineSpaceRatio: 0.8,
  DefaultText: '1',
  /** Px: extent of the mark that stands for a selected paragraph end or empty line. */
  EmptyLineSelectionSize: 10,
  /** Share of the font size. */
  UnderlineHeightRatio: 0.06,
  /** The underline lies font size / ratio inside the edge of its char box. */
  UnderlineLocationOffsetRatio: 8,
  InputUnderlineLocationOffsetRatio: 10,
  InputUnderlineBrush: 'black',
  HyperlinkBrush: '#4183d9',
  HyperlinkHitBrush: '#a047cc',
  /** In font sizes. */
  TabWidth: 4,
  /** Style changes after which chars must be measured again. */
  AffectArrangePropertyTypes: new List<PropertyType>([
    PropertyType.FontFamily,
    PropertyType.FontSize,
    PropertyType.FontStyle,
    PropertyType.FontVariants,
    PropertyType.FontWeight,
    PropertyType.RunProperty,
    PropertyType.All,
  ]),
} as const

/** Px that one indent level moves a paragraph's left margin. */
export const indentOfLevel = (level: number) => level * LayoutConstants.IndentChangeStep * 1.4
