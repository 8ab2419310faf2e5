import { useEffect, useState } from 'react'
import { host } from '../host'
import { list, type Formats } from './formatControls'

/** The page brings it along. */
const webFont = { label: '霞鹜文楷', value: 'LXGW WenKai Lite' }

const systemFonts: [name: string, family: string][] = [
  ['Noto 黑体', 'Noto Sans CJK SC'],
  ['Noto 宋体', 'Noto Serif CJK SC'],
]

/** The fonts that this machine has, by the names that users know. */
async function findFonts() {
  const { Text } = host().editor.element
  const families = { ...Text.getFontFamilyAliasList(), ...Object.fromEntries(systemFonts) }
  const answers = [...(await Text.getSupportFont(systemFonts)), ...(await Text.getSupportFont())]
  const names = answers.flatMap((answer) => Object.keys(answer).filter((name) => answer[name]))
  return [webFont, ...names.map((name) => ({ label: name, value: families[name] ?? name }))]
}

export function FontList(formats: Formats) {
  const [fonts, setFonts] = useState<Awaited<ReturnType<typeof findFonts>>>([])
  useEffect(() => void findFonts().then(setFonts), [])
  return list('fontFamily', fonts)(formats)
}
