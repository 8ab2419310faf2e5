import type { CSSProperties } from 'react'
import { brushStyle } from '../elements/brushStyle'
import type { SaveRecord } from '../model/SaveRecord'

const blockAlignments: Record<string, CSSProperties['justifyContent']> = { Center: 'center', Bottom: 'flex-end' }
const NATURAL_LINE_HEIGHT = 1.4

/** Shows a stored text. */
export function RichTextView({ richText }: { richText: SaveRecord }) {
  const { verticalTextAlignment = '', arrangingType, textLines = [] } = richText
  return (
    <div
      style={{
        display: 'flex',
        flexDirection: 'column',
        justifyContent: blockAlignments[verticalTextAlignment],
        height: '100%',
        writingMode: arrangingType === 'Vertical' ? 'vertical-rl' : undefined,
        whiteSpace: 'pre-wrap',
        overflowWrap: 'anywhere',
      }}
    >
      {textLines.map((paragraph: SaveRecord, index: number) => (
        <Paragraph key={index} paragraph={paragraph} />
      ))}
    </div>
  )
}

function Paragraph({ paragraph }: { paragraph: SaveRecord }) {
  const { textRuns = [], defaultRunProperty, lineSpacing = 1, indentType, indent = 0, marginLeft = 0 } = paragraph
  const isHanging = indentType === 'Hanging'
  const text = textRuns.map((run: SaveRecord) => run.text ?? '').join('')
  return (
    <div
      style={{
        minHeight: '1.4em',
        marginBlock: `${paragraph.spaceBefore ?? 0}px ${paragraph.spaceAfter ?? 0}px`,
        paddingInlineStart: marginLeft + (isHanging ? indent : 0),
        textIndent: isHanging ? -indent : indent,
        textAlign: paragraph.textAlignment?.toLowerCase(),
        // Each unit above single spacing adds a tenth.
        lineHeight: NATURAL_LINE_HEIGHT * (1 + (lineSpacing - 1) / 10),
        ...(text.trim() === '' && runStyle(defaultRunProperty ?? {})),
      }}
    >
      {textRuns.map((run: SaveRecord, index: number) => (
        <span key={index} style={runStyle(run)}>
          {run.text?.replace(/\r\n$/, '')}
        </span>
      ))}
    </div>
  )
}

function runStyle(run: SaveRecord): CSSProperties {
  const foreground = brushStyle(run.foreground)
  const isGradient = foreground?.includes('gradient')
  return {
    fontSize: run.fontSize,
    fontFamily: run.fontFamily?.source,
    fontWeight: run.fontWeight === 'Bold' ? 'bold' : undefined,
    fontStyle: run.fontStyle === 'Italic' ? 'italic' : undefined,
    textDecoration: run.decoration === 'Underline' ? 'underline' : undefined,
    opacity: run.opacity,
    ...(isGradient
      ? { background: foreground, backgroundClip: 'text', color: 'transparent' }
      : { background: brushStyle(run.background), color: foreground }),
  }
}
