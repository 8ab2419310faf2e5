/**
 * An enumeration whose values are its members' own names. Its type is the union of these names, so plain texts,
 * those of save forms among them, fit it as they are.
 */
function names<const Name extends string>(...members: Name[]): { readonly [Member in Name]: Member } {
  // `Object.fromEntries` is typed with plain string keys, so the cast brings back the literal
  // names that the `const` type parameter captured. `names('Normal', 'Bold')` gives `{ Normal:
  // 'Normal', Bold: 'Bold' }`. The freeze keeps the one shared object from being changed at run
  // time, where `readonly` has no effect.
  return Object.freeze(Object.fromEntries(members.map((member) => [member, member]))) as {
    readonly [Member in Name]: Member
  }
}

/**
 * For tables whose values differ from their keys. The union is made of literals only because those
 * tables are declared `as const`: `CaretType` gives 0 | 1 | 2, and without `as const` it would
 * widen to `number`.
 */
type ValueOf<Enumeration> = Enumeration[keyof Enumeration]

/** Bit flags. */
export const AcceptingInputTypes = {
  Number: 0x1,
  LowerLetters: 0x10,
  UpperLetters: 0x100,
  Letters: 0x110,
  Hanzi: 0x10000,
  NewLine: 0x100000,
  Blank: 0x1000000,
  English: 0x1000110,
  All: 0x1110111,
} as const
/**
 * A plain number, since a combination such as Number | Blank = 0x1000001 need not be a member.
 * `Letters` is 0x10 | 0x100, `English` adds `Blank` to it, and `All` is the union of the single
 * flags, so a new flag must be added to `All` by hand.
 */
export type AcceptingInputTypes = number

export const BrushType = names('ColorBrush', 'ImageBrush', 'LinearGradientBrush')
/**
 * Types and values live in separate namespaces, so the type can carry the constant's name and one
 * import brings both.
 */
export type BrushType = keyof typeof BrushType

export const CaretMoveType = {
  None: 0,
  Left: 1,
  Right: 2,
  Up: 3,
  Down: 4,
  LineStart: 5,
  LineEnd: 6,
  DocumentStart: 7,
  DocumentEnd: 8,
  PageDown: 9,
  PageUp: 10,
  ControlLeft: 11,
  ControlRight: 12,
  ControlUp: 13,
  ControlDown: 14,
  LeftByCharacter: 15,
  RightByCharacter: 16,
  LeftByWord: 17,
  RightByWord: 18,
  UpByLine: 19,
  DownByLine: 20,
} as const
/**
 * `None` is 0 and the moves start at 1, so a truth test tells a move from no move.
 */
export type CaretMoveType = ValueOf<typeof CaretMoveType>

export const CaretType = { Normal: 0, Transparent: 1, DragOver: 2 } as const
export type CaretType = ValueOf<typeof CaretType>

/**
 * The values are CSS keywords in lower case and differ from the keys, so the type is built from
 * the values.
 */
export const PositionType = { Absolute: 'absolute', Relative: 'relative' } as const
export type PositionType = ValueOf<typeof PositionType>

export const HTMLElementProperty = { Width: 'width', Height: 'height', Position: 'position' } as const
export type HTMLElementProperty = ValueOf<typeof HTMLElementProperty>

export const DisplayType = { Block: 'block', InlineBlock: 'inline-block' } as const
export type DisplayType = ValueOf<typeof DisplayType>

export const FlowDirection = { LeftToRight: 0, RightToLeft: 1 } as const
export type FlowDirection = ValueOf<typeof FlowDirection>

export const FontStyle = names('Normal', 'Italic')
export type FontStyle = keyof typeof FontStyle

/**
 * Equal texts are equal values across these tables: `Normal` here is the same as in `FontStyle`
 * and `FontVariants`, and the compiler accepts one for the other.
 */
export const FontWeight = names('Normal', 'Bold')
export type FontWeight = keyof typeof FontWeight

export const Stretch = names('None', 'Fill', 'Uniform', 'UniformToFill')
export type Stretch = keyof typeof Stretch

export const TileMode = names('None', 'FlipX', 'FlipY', 'FlipXY', 'Tile')
export type TileMode = keyof typeof TileMode

export const BrushMappingMode = names('Absolute', 'RelativeToBoundingBox')
export type BrushMappingMode = keyof typeof BrushMappingMode

/**
 * `BaseEventEmitter` finds handlers by text alone. 'IsEditableChanged' and 'ArrangingTypeChanged'
 * also occur in `DocumentManagerEvent`, so on one shared emitter they would be the same event.
 */
export const TextEditorEvent = names(
  'PropertyFeedbackChangedEvent',
  'RenderCompletedEvent',
  'DocumentSizeChangedEvent',
  'IsEditableChanged',
  'ArrangingTypeChanged',
  'TextCharsChanged',
  'TextChanged',
)
export type TextEditorEvent = keyof typeof TextEditorEvent

export const IndentType = names('Hanging', 'FirstLine', 'None')
export type IndentType = keyof typeof IndentType

export const LineVisualYPosition = { LineTop: 0, LineBottom: 1, LineMiddle: 2 } as const
export type LineVisualYPosition = ValueOf<typeof LineVisualYPosition>

/**
 * 'None' is a non-empty text and therefore truthy; the absence of a marker has to be tested by
 * comparing with `MarkerStyle.None`.
 */
export const MarkerStyle = names(
  'None',
  'Circle',
  'Rect',
  'Box',
  'Square',
  'LowerLatin',
  'UpperLatin',
  'Decimal',
  'Decimal1',
  'Decimal2',
  'Tick',
)
export type MarkerStyle = keyof typeof MarkerStyle

/** The property that a style change touched. */
export const PropertyType = {
  All: 0,
  FontSize: 1,
  FontFamily: 2,
  Foreground: 3,
  FontStyle: 4,
  FontWeight: 5,
  FontVariants: 6,
  TextDecoration: 7,
  EffectsArgs: 8,
  Opacity: 9,
  ParagraphBefore: 10,
  ParagraphAfter: 11,
  Direction: 12,
  ArrangingType: 13,
  MarkerStyle: 14,
  LineSpacing: 15,
  MarginLeft: 16,
  TextAlignment: 17,
  TextVerticalAlignment: 18,
  TextHoriztontalAlignment: 19,
  Hyperlink: 20,
  RunProperty: 21,
  ParagraphProperty: 22,
  DocumentProperty: 23,
} as const
/**
 * These are consecutive numbers, not flags: FontSize | FontFamily is 1 | 2 = 3, which is
 * `Foreground`. `All` is 0 and falsy, so a missing property must be told apart by comparing with
 * undefined.
 */
export type PropertyType = ValueOf<typeof PropertyType>

export const TextDecoration = names('None', 'Underline')
export type TextDecoration = keyof typeof TextDecoration

/** The underline of a run. An input method's composition is marked with one of its own. */
export type RunUnderline = TextDecoration | 'InputUnderline'

/**
 * `WrapWithOverflow` is 0, so a fallback written with `||` would replace it; `??` keeps it.
 */
export const TextWrapping = { WrapWithOverflow: 0, NoWrap: 1, Wrap: 2 } as const
export type TextWrapping = ValueOf<typeof TextWrapping>

export const VerticalAlignment = names('Top', 'Center', 'Bottom', 'Stretch')
export type VerticalAlignment = keyof typeof VerticalAlignment

export const ArrangingType = names('Horizontal', 'Vertical', 'Mongolian')
export type ArrangingType = keyof typeof ArrangingType

/** Which sides of the editor's box follow its text. */
export const SizeToContent = names('Manual', 'Width', 'Height', 'WidthAndHeight')
export type SizeToContent = keyof typeof SizeToContent

export const CaretInfoEvent = names('OffsetChanged', 'BrushChanged', 'ArrangingTypeChanged', 'BoundsChanged')
export type CaretInfoEvent = keyof typeof CaretInfoEvent

export const CharsManagerEvent = names(
  'CharsChanging',
  'CharsChanged',
  'ParagraphInserted',
  'ParagraphRemoving',
  'DocumentTreeBuilt',
)
export type CharsManagerEvent = keyof typeof CharsManagerEvent

export const DocumentManagerEvent = names(
  'TextVerticalAlignmentChanged',
  'ArrangingTypeChanged',
  'SizeToContentChanged',
  'SelectionChanged',
  'EditorSizeChanged',
  'DocumentChanged',
  'DocumentChanging',
  'StyleChanging',
  'StyleChanged',
  'ForceRedraw',
  'IsEditableChanged',
)
export type DocumentManagerEvent = keyof typeof DocumentManagerEvent

export const PasteType = { PlainText: 0, RichText: 1 } as const
export type PasteType = ValueOf<typeof PasteType>

/**
 * Shares no text with `MarkerStyle`, so a value of one list does not fit the type of the other
 * without a mapping.
 */
export const AutoNumberType = names(
  'Nil',
  'AlphaLcPeriod',
  'AlphaUcPeriod',
  'ArabicParenBoth',
  'ArabicPeriod',
  'CircleNumDbPlain',
  'AlphaLcParenR',
  'ArabicParenR',
  'RomanLcPeriod',
  'RomanUcPeriod',
  'Ea1JpnChsDbPeriod',
)
export type AutoNumberType = keyof typeof AutoNumberType

export const TextAlignment = names('Left', 'Right', 'Center', 'Justify')
export type TextAlignment = keyof typeof TextAlignment

export const FontVariants = names('Normal', 'Superscript', 'Subscript')
export type FontVariants = keyof typeof FontVariants

/**
 * With a single member the type is just the literal 'Baseline'.
 */
export const BaselineAlignment = names('Baseline')
export type BaselineAlignment = keyof typeof BaselineAlignment

export const EffectType = names('Fill', 'Frame', 'Halo', 'Perspective', 'Reflection', 'Shadow')
export type EffectType = keyof typeof EffectType

export const DrawType = { TextChar: 0, Underline: 1 } as const
export type DrawType = ValueOf<typeof DrawType>

export const PropertyManagerEvent = names('CurrentParagraphPropertyChanged', 'CurrentRunPropertyChanged')
export type PropertyManagerEvent = keyof typeof PropertyManagerEvent

export const TextAreaEvent = names('GotFocus')
export type TextAreaEvent = keyof typeof TextAreaEvent

/**
 * The texts follow two fields of a keyboard event. 'KeyA' and its like are values of `code`,
 * whereas 'Shift' is a value of `key`, for which `code` gives 'ShiftLeft' or 'ShiftRight'. Neither
 * field alone can match the whole list.
 */
export const KeyTypes = names(
  'Backspace',
  'Enter',
  'Tab',
  'ArrowLeft',
  'ArrowRight',
  'ArrowUp',
  'ArrowDown',
  'KeyA',
  'KeyZ',
  'KeyY',
  'KeyC',
  'KeyV',
  'KeyX',
  'Shift',
  'CapsLock',
)
export type KeyTypes = keyof typeof KeyTypes

/** Layers of the text view, from the lowest to the highest. */
export const KnownLayer = { Virtual: 0, Text: 1, Extensional: 2, Marker: 3, Selection: 4, Caret: 5, Tips: 6 } as const
/**
 * The numbers carry the stacking order, so a layer put between two others means renumbering those
 * above it.
 */
export type KnownLayer = ValueOf<typeof KnownLayer>

/**
 * 'RenderCompleted' is not the text of `TextEditorEvent.RenderCompletedEvent`; a handler
 * subscribed under one is not called when the other is emitted.
 */
export const RenderManagerEvent = names('RenderCompleted', 'UpdateMarkerOpacity', 'TextRenderCompleted')
export type RenderManagerEvent = keyof typeof RenderManagerEvent
