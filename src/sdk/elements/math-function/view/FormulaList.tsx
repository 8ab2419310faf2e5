import { useEffect, useRef } from 'react'
import { useFormulaFieldLibrary } from '../formulaFieldLibrary'
import type { MathFunctionItem } from '../MathFunctionItem'

interface FormulaListProps {
  functions: readonly MathFunctionItem[]
  scale: number
  /** Called with the width of the widest formula once they are typeset. */
  onTypeset(widest: number): void
}

/** The functions as they were typed, each in the colour of its curve. */
export function FormulaList({ functions, scale, onTypeset }: FormulaListProps) {
  const library = useFormulaFieldLibrary()
  const list = useRef<HTMLUListElement>(null)

  useEffect(() => {
    if (!library) return undefined
    let isGone = false
    // The letters load when they are first laid out.
    void document.fonts.ready.then(() => {
      if (isGone) return
      const formulas = [...list.current!.children] as HTMLElement[]
      onTypeset(Math.max(0, ...formulas.map(({ offsetWidth }) => offsetWidth)))
    })
    return () => {
      isGone = true
    }
  }, [library, functions, onTypeset])

  return (
    <ul ref={list} className="orvu_math-function-list-wrapper-content" style={{ transform: `scale(${scale})` }}>
      {library &&
        functions.map(({ id, latex, lineColor }) => (
          <li
            key={id}
            style={{ color: lineColor }}
            // The library writes the markup itself and escapes what it takes over.
            // oxlint-disable-next-line react/no-danger
            dangerouslySetInnerHTML={{ __html: latex && library.convertLatexToMarkup(`y=${latex}`) }}
          />
        ))}
    </ul>
  )
}
