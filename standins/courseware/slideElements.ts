import type { PartRecord } from './makePackage'

interface Box {
  id: string
  x: number
  y: number
  width: number
  height: number
}

const position = ({ id, x, y, width, height }: Box): PartRecord => ({
  Id: id,
  X: x,
  Y: y,
  Width: width,
  Height: height,
  Rotation: 0,
  RotateOrigin: '0.5,0.5',
})

/** Colours are stored with alpha first. */
const brush = (color: string) => ({ ColorBrush: color })

interface TextStyle {
  fontSize?: number
  color?: string
  align?: 'Left' | 'Center'
}

/** Each line becomes a paragraph. */
export function textElement(
  text: string,
  { fontSize = 32, color = '#FF333333', align = 'Left', ...box }: Box & TextStyle,
): PartRecord {
  const lines = text.split('\n')
  const run = (content: string) => ({
    TextRun: {
      Text: content,
      FontSize: fontSize,
      FontFamily: { Source: 'Noto Sans CJK SC' },
      FontWeight: 'Normal',
      FontStyle: 'Normal',
      Decoration: 'None',
      Foreground: brush(color),
      Opacity: 1,
    },
  })
  const endOf = (index: number) => (index < lines.length - 1 ? '\r\n' : '')
  return {
    Text: {
      ...position(box),
      RichText: {
        ArrangingType: 'Horizontal',
        SizeToContent: 'Height',
        VerticalTextAlignment: 'Top',
        Text: lines.join('\r\n'),
        TextLines: lines.map((line, index) => ({
          TextLine: { TextAlignment: align, LineSpacing: 1, TextRuns: [run(line + endOf(index))] },
        })),
      },
    },
  }
}

export function shapeElement(
  geometryType: string,
  path: string,
  { color = '#FF367DDA', animations = [], ...box }: Box & { color?: string; animations?: PartRecord[] },
): PartRecord {
  return {
    Shape: {
      ...position(box),
      Animations: animations,
      Foreground: brush(color),
      Background: brush(color),
      Geometry: { PresetGeometry: { GeometryType: geometryType, Adjusts: [] } },
      Path: path,
      Opacity: 1,
      TextContainerMargin: '0,0,0,0',
      TextMargin: '0,0,0,0',
      TextWidth: box.width,
      Thickness: 3,
      LineType: 'None',
    },
  }
}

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
