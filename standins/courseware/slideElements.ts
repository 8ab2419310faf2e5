import type { PackageResource, PartRecord } from './makePackage'

export interface Box {
  id: string
  x: number
  y: number
  width: number
  height: number
}

/**
 * Picks just these five fields, so callers can pass a larger object, such as a box with its style,
 * without the rest leaking into the record.
 */
export const position = ({ id, x, y, width, height }: Box): PartRecord => ({
  Id: id,
  X: x,
  Y: y,
  Width: width,
  Height: height,
  Rotation: 0,
  RotateOrigin: '0.5,0.5',
})

/** Colours are stored with alpha first. */
export const brush = (color: string) => ({ ColorBrush: color })

interface TextStyle {
  fontSize?: number
  fontFamily?: string
  color?: string
  align?: 'Left' | 'Center'
  /** Vertical lines are columns, from right to left. */
  arrangingType?: 'Horizontal' | 'Vertical'
  /** In front of each paragraph. */
  marker?: 'None' | 'Circle' | 'Decimal1'
  isBold?: boolean
  effects?: PartRecord[]
  link?: string
}

/** Each line becomes a paragraph. */
export function richText(text: string, style: TextStyle): PartRecord {
  const { fontSize = 32, color = '#FF333333', align = 'Left', arrangingType = 'Horizontal', marker = 'None' } = style
  const lines = text.split('\n')
  // Also gives DefaultRunProperty, as a run without text, so that the paragraph's default and its
  // real run can't differ in style.
  const run = (content: string) => ({
    TextRun: {
      Text: content,
      FontSize: fontSize,
      FontFamily: { Source: style.fontFamily ?? 'Noto Sans CJK SC' },
      FontWeight: style.isBold ? 'Bold' : 'Normal',
      FontStyle: 'Normal',
      Decoration: 'None',
      Foreground: brush(color),
      Opacity: 1,
      ...(style.effects && { TextEffects: style.effects }),
      ...(style.link && { Hyerlink: style.link }),
    },
  })
  // Each run but the last carries its own line end, so the runs joined together equal the whole
  // Text: `a\nb` gives the runs `a\r\n` and `b`. An empty text still gives one paragraph with an
  // empty run.
  const endOf = (index: number) => (index < lines.length - 1 ? '\r\n' : '')
  return {
    ArrangingType: arrangingType,
    SizeToContent: 'Height',
    VerticalTextAlignment: 'Top',
    Text: lines.join('\r\n'),
    TextLines: lines.map((line, index) => ({
      TextLine: {
        TextAlignment: align,
        LineSpacing: 1,
        TextMarker: marker,
        DefaultRunProperty: run(''),
        TextRuns: [run(line + endOf(index))],
      },
    })),
  }
}

interface TextLook extends TextStyle {
  /** Stretches of characters that the teacher wipes free; line ends count as two. */
  hidden?: [start: number, length: number][]
  animations?: PartRecord[]
}

export function textElement(text: string, { hidden, animations = [], ...look }: Box & TextLook): PartRecord {
  // Offsets count in the stored text, where a line end is `\r\n`: in `ab\ncd` the stretch [4, 2]
  // covers `cd`. Without `hidden` this stays undefined and both mask fields are left out.
  const masks = hidden?.map(([start, length]) => ({ MaskSegmentSaveInfo: { StartOffset: start, Length: length } }))
  return {
    Text: {
      ...position(look),
      Animations: animations,
      RichText: richText(text, look),
      ...(masks && { HasMask: 'True', TextMask: { TextMaskSegments: masks } }),
    },
  }
}

/** White letters with a coloured edge. */
export const outlined = (color: string): PartRecord[] => [
  { TextFrame: { FrameBrush: brush(color), FrameOpacity: 1, FrameThinkness: 5 } },
  { TextFill: { FillBrush: brush('#FFFFFFFF') } },
]

/** Four rules for each line of English. */
export const ruledPaperElement = (words: string, box: Box): PartRecord => ({
  RuledPaper: { ...position(box), Words: words },
})

interface TableLook {
  /** Row by row. The first row is the header. */
  cells: string[][]
  columnWidths: number[]
  rowHeight: number
  /** Texts that the class finds out before they are shown. */
  answers?: string[]
  /** Note cards by the text of their cell. */
  remarks?: Record<string, [title: string, note: string]>
}

/**
 * SizeToContent has to follow the spread, since `richText` sets it to `Height`.
 */
const remark = (id: string, [title, note]: [title: string, note: string]): PartRecord => {
  const look = { fontSize: 21 }
  return {
    ...position({ id, x: 0, y: 0, width: 354, height: 181 }),
    IsShowed: 'False',
    IsAttached: 'False',
    Title: { ...richText(title, look), SizeToContent: 'WidthAndHeight' },
    Content: { ...richText(note, look), SizeToContent: 'WidthAndHeight' },
  }
}

export function tableElement({
  cells,
  columnWidths,
  rowHeight,
  answers = [],
  remarks = {},
  ...place
}: Omit<Box, 'width' | 'height'> & TableLook): PartRecord {
  // Needs at least one column: `reduce` has no start value and throws on an empty list.
  const width = columnWidths.reduce((sum, columnWidth) => sum + columnWidth)
  // Two columns of 200 and two rows of 100 give 400 x 200. This is spread after `place` below, so
  // it wins over a width or height that a caller's object happens to bring along.
  const size = { width, height: rowHeight * cells.length }
  // Answers and remarks are found by the exact text of the cell, not by its place, so equal texts
  // are treated alike, the header row included. The remark's id joins the table's id and that
  // text.
  const cell = (text: string, isHeader: boolean) => ({
    Cell: {
      Text: {
        RichText: {
          ...richText(text, { fontSize: 28, color: isHeader ? '#FFFFFFFF' : '#FF333333', align: 'Center' }),
          VerticalTextAlignment: 'Center',
        },
      },
      HMerged: 'False',
      VMerged: 'False',
      RowSpan: 1,
      ColumnSpan: 1,
      IsErasable: answers.includes(text) ? 'True' : 'False',
      ...(remarks[text] && { Remark: remark(`${place.id}-${text}`, remarks[text]) }),
    },
  })
  return {
    Table: {
      CellHPadding: 24,
      CellVPadding: 24,
      Skin: {
        HeaderFill: brush('#FF367DDA'),
        RowSkins: ['#FFE8F1FF', '#FFFFFFFF'].map((color) => ({ RowSkinDetail: { Fill: brush(color) } })),
        StrokeThickness: 1,
        Stroke: brush('#FF9DBBE6'),
        HeaderFontSize: 28,
      },
      ColumnWidths: columnWidths.map((Item) => ({ Item })),
      Rows: cells.map((row, index) => ({
        Row: { Height: rowHeight, Cells: row.map((text) => cell(text, index === 0)) },
      })),
      ...position({ ...place, ...size }),
    },
  }
}

/** The outline of a rectangle. */
export const rectangle = (width: number, height: number) => `M0 0L${width} 0L${width} ${height}L0 ${height}Z`

interface ShapeLook {
  color?: string
  /** As the fill, unless given. */
  stroke?: string
  animations?: PartRecord[]
  /** What the handles of the shape set: fractions of its width and height. */
  adjusts?: Record<string, [x: number, y: number]>
  lineType?: string
  /** In white, in the middle of the shape. */
  text?: string
}

/**
 * The path is stored as given and isn't scaled to the box, so its coordinates must already suit
 * the width and height. `color` has to be unpacked before `stroke`, whose default reads it.
 */
export function shapeElement(
  geometryType: string,
  path: string,
  {
    color = '#FF367DDA',
    stroke = color,
    animations = [],
    adjusts = {},
    lineType = 'None',
    text,
    ...box
  }: Box & ShapeLook,
): PartRecord {
  // Stays undefined or empty without a text, and then InlineText is left out altogether.
  const inlineText = text && {
    ...richText(text, { fontSize: 28, color: '#FFFFFFFF', align: 'Center' }),
    VerticalTextAlignment: 'Center',
  }
  return {
    Shape: {
      ...position(box),
      Animations: animations,
      Foreground: brush(stroke),
      Background: brush(color),
      Geometry: {
        PresetGeometry: {
          GeometryType: geometryType,
          Adjusts: Object.entries(adjusts).map(([id, [x, y]]) => ({ Adjust: { Id: id, ScaleX: x, ScaleY: y } })),
        },
      },
      Path: path,
      Opacity: 1,
      TextContainerMargin: '0,0,0,0',
      TextMargin: '0,0,0,0',
      TextWidth: box.width,
      Thickness: 3,
      LineType: lineType,
      ...(inlineText && { InlineText: { RichText: inlineText } }),
    },
  }
}

/**
 * Durations and play points are stored in these units: half a second is 5,000,000 and a play point
 * at 3 seconds 30,000,000.
 */
const ticksPerSecond = 10_000_000

/** The element appears at the next click. */
export const fadeIn = (id: string, number: number): PartRecord => ({
  Animation: {
    Type: 'FadeIn',
    Id: id,
    Number: number,
    Category: 'Appearance',
    Trigger: 'Click',
    Duration: ticksPerSecond / 2,
    Delay: 0,
    RepeatBehavior: 1,
  },
})

export interface ImageResource extends PackageResource {
  size: [width: number, height: number]
}

interface PictureLook {
  name: string
  /** What the picture shows of its image, as stored; all of it by default. */
  region?: PartRecord
  /** Stored fields of the style. */
  style?: PartRecord
}

/**
 * Of the image only the id and size are used. A given region replaces the default as a whole,
 * while given style fields are merged over StyleType.
 */
export function pictureElement(image: ImageResource, { name, region, style, ...box }: Box & PictureLook): PartRecord {
  // An image of [40, 20] gets the region `0,0,20,40`, height before width, but the PictureSize
  // `40,20`.
  const [width, height] = image.size
  return {
    Picture: {
      ...position(box),
      Source: `id://${image.id}`,
      Alpha: 1,
      PictureName: name,
      DisplayRegion: region ?? { Rectangle: `0,0,${height},${width}` },
      Style: { StyleType: 'None', ...style },
      MetaData: { PictureSize: image.size.join(',') },
    },
  }
}

export const dropShadow = {
  DropShadow: { Offset: 6, Angle: 135, ShadowBrush: brush('#FF000000'), Opacity: 0.4, BlurRadius: 16 },
}

interface MediaFile {
  /** Id of the resource. */
  file: string
  name: string
  /** Whole seconds. */
  playPoints?: number[]
  isLoopPlay?: boolean
}

/**
 * Shared by video and audio, which differ only in the outer key and in the fixed size of audio.
 */
function mediaFields({ file, name, playPoints = [], isLoopPlay = false, ...box }: Box & MediaFile): PartRecord {
  // Flags are texts because the package writer would turn a real boolean into lower-case `true` or
  // `false`.
  const flag = (isOn: boolean) => (isOn ? 'True' : 'False')
  return {
    Source: `id://${file}`,
    PlayPoints: playPoints.map((seconds) => ({ TimeSpan: { Ticks: seconds * ticksPerSecond } })),
    Volume: 1,
    MediaName: name,
    ...position(box),
    ElementBehavior: {
      IsLoopPlay: flag(isLoopPlay),
      IsAutoPlay: flag(false),
      IsCrossSlidePlay: flag(false),
      StopPlayPageNumber: 0,
    },
  }
}

export const videoElement = (media: Box & MediaFile): PartRecord => ({ Video: mediaFields(media) })

/** Drawn 111 x 64 until it is opened. */
export const audioElement = (media: Omit<Box, 'width' | 'height'> & MediaFile): PartRecord => ({
  Audio: mediaFields({ ...media, width: 111, height: 64 }),
})
