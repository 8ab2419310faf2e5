import type { RichText, TextLine } from '../../../text-layer/RichText'
import type { CellKey, TableRow } from '../records/tableRecords'
import { clearCellContent, clearRichText, dropRemark, getCell, positionOf } from './cells'
import { boundsOfCell, filterPlainKeys, keysWithin, markMerge, resetMergeFlags, type CellBounds } from './merges'

/** Makes one cell of the area. Its texts follow each other as paragraphs, and the last note card stays. */
export function mergeCells(rows: TableRow[], area: CellBounds) {
  const [main, ...others] = filterPlainKeys(rows, keysWithin(area)).map((key) => getCell(rows, key))
  main.text = { ...main.text, richText: joinRichTexts([main, ...others].map(({ text }) => text.richText)) }
  main.isErasable = false
  for (const cell of others) {
    const { remark, remarkModelId } = cell
    if (remark) Object.assign(main, { remark, remarkModelId })
    dropRemark(cell)
  }
  markMerge(rows, area)
}

/** In the look of the first text. Empty ones leave no empty paragraph. */
function joinRichTexts(richTexts: readonly RichText[]): RichText {
  const filled = richTexts.filter(({ text }) => text)
  if (filled.length === 0) return richTexts[0]
  const textLines = filled.flatMap((richText, index) =>
    index < filled.length - 1 ? endLastLine(richText.textLines) : richText.textLines,
  )
  return {
    ...richTexts[0],
    text: filled.map(({ text }) => text).join(lineEnd),
    textLines: textLines.map((line) => ({ ...line, lines: [] })),
  }
}

const lineEnd = '\r\n'

/** All paragraphs but the last of a text end with a line end, which belongs to their last run. */
function endLastLine(textLines: readonly TextLine[]): TextLine[] {
  const last = textLines.at(-1)!
  const run = last.textRuns.at(-1) ?? { _type: 'TextRun', ...last.defaultRunProperty, text: '' }
  const ended = { ...run, text: `${run.text ?? ''}${lineEnd}` }
  return [...textLines.slice(0, -1), { ...last, textRuns: [...last.textRuns.slice(0, -1), ended] }]
}

/** Takes the merged cell apart again. Its text stays at the top left. Answers the cells that there are now. */
export function splitCell(rows: TableRow[], key: CellKey): CellKey[] {
  const keys = keysWithin(boundsOfCell(rows, positionOf(key)))
  const main = getCell(rows, key)
  for (const part of keys) {
    const cell = getCell(rows, part)
    if (part !== key) {
      clearCellContent(cell)
      cell.text = clearRichText(main.text)
    }
    cell.isErasable = false
    resetMergeFlags(cell)
  }
  return keys
}
