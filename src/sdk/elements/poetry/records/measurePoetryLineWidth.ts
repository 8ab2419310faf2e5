import { os } from '../../../kernel/utils/os'
import { getEditorMaxWidth } from './poemSizes'

const FONT_SIZE = 42
const style = `font-size: ${FONT_SIZE}px; font-family: kai, KaiTi, 楷体, KaiTi_GB2312, 楷体_GB2312; line-height: 1.5em; width: max-content`
/** As wide as it has characters, except on Safari. */
const sample = '一二三四五六七，一二三四五六七。'

function renderedWidth(text: string): number {
  const line = document.createElement('div')
  line.id = 'poetry-text'
  line.style.cssText = style
  line.textContent = text
  document.body.append(line)
  const { width } = line.getBoundingClientRect()
  line.remove()
  return width
}

/** Px of the slide that a line of the original takes, as far as there is room. */
export function measurePoetryLineWidth(text: string): number {
  const factor = os.isSafari ? renderedWidth(sample) / (sample.length * FONT_SIZE) : 1
  return Math.min(Math.round(renderedWidth(text) / factor), getEditorMaxWidth('editors'))
}
