import { useEffect, useState } from 'react'

/** Typesets formulas and makes the fields they are typed into. A large library: it is loaded when first needed. */
async function loadFormulaFieldLibrary() {
  const [library, { MQInit }] = await Promise.all([import('mathlive'), import('../../ui/MQInit')])
  MQInit()
  return library
}
export type FormulaFieldLibrary = Awaited<ReturnType<typeof loadFormulaFieldLibrary>>

/** Nothing until it's loaded. */
export function useFormulaFieldLibrary(): FormulaFieldLibrary | undefined {
  const [library, setLibrary] = useState<FormulaFieldLibrary>()
  useEffect(() => {
    void loadFormulaFieldLibrary().then(setLibrary)
  }, [])
  return library
}
