import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { DataOperator } from '../../kernel/ids/ComponentDescriptor'

export const MathFormulaDataOperator = {
  /** Hosts may paste formulas of which they have only the LaTeX. */
  async transformCopyData(record: SaveRecord): Promise<SaveRecord> {
    const lines: string[] = record.latex ?? []
    if (lines.length === 0) return record
    const { latexLinesToMathML } = await import('../formula/latexLinesToMathML')
    record.mathML = latexLinesToMathML(lines.map((value) => ({ value })))
    return record
  },
} satisfies DataOperator
