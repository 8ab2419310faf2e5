import { useEffect, useState } from 'react'
import { host } from '../host'
import { list, type Formats } from './formatControls'

/** The page brings it along. */
const webFont = { label: '霞鹜文楷', value: 'LXGW WenKai Lite' }

const systemFonts: [name: string, family: string][] = [
  ['Noto 黑体', 'Noto Sans CJK SC'],
  ['Noto 宋体', 'Noto Serif CJK SC'],
]

/** Whose names are known before the machine has been asked. */
const namedFonts = [webFont, ...systemFonts.map(([label, value]) => ({ label, value }))]

/** The fonts that this machine has, by the names that users know. */
async function findFonts() {
  const { Text } = host().editor.element
  const families = { ...Text.getFontFamilyAliasList(), ...Object.fromEntries(systemFonts) }
  const answers = [...(await Text.getSupportFont(systemFonts)), ...(await Text.getSupportFont())]
  const names = answers.flatMap((answer) => Object.keys(answer).filter((name) => answer[name]))
  return [webFont, ...names.map((name) => ({ label: name, value: families[name] ?? name }))]
}

/** A web font comes in parts, and a text that is laid out before them keeps the measures of the font in their place. */
async function loadFont(family: string) {
  const { stage, editor } = host()
  const texts = editor.element.Text.getCurrentRichText(stage.getActElements().map((id) => ({ id })))
  const letters = texts.flatMap((ofElement) => ofElement?.map((text) => text?.text) ?? []).join('')
  // Without the font its fallback is drawn.
  await Promise.allSettled([document.fonts.load(`20px "${family}"`, letters)])
}

export function FontList({ values, change }: Formats) {
  const [fonts, setFonts] = useState(namedFonts)
  useEffect(() => void findFonts().then(setFonts), [])
  return list(
    'fontFamily',
    fonts,
  )({ values, change: (font) => void loadFont(font.fontFamily as string).then(() => change(font)) })
}
