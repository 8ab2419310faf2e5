import { hexRgba2HexArgb } from '../../../save-info/storedColors'
import { branch, type MathmlNode } from './MathmlNode'

/** Their first part is what the scripts belong to. */
const scriptNames = ['msub', 'msup', 'msubsup']

const isTexGroup = ({ name, attributes }: MathmlNode) => name === 'mrow' && Boolean(attributes['data-mjx-texclass'])

/**
 * Takes the colours from the style elements to what is drawn in them. `\color{red}{x}` colours its group alone; without
 * a group the colour goes on to the end.
 */
export function colorGroups(node: MathmlNode, color?: string): MathmlNode {
  const { name, attributes, children } = node
  if (name === 'mstyle') return colorStyle(node, color)
  const isPainted = color && (name !== 'mrow' || isTexGroup(node))
  return {
    ...node,
    attributes: isPainted ? { ...attributes, mathcolor: color } : attributes,
    children: children.map((child) => colorGroups(child, color)),
  }
}

function colorStyle({ attributes, children }: MathmlNode, outerColor?: string): MathmlNode {
  const { mathcolor, ...others } = attributes
  const color = mathcolor ? toArgbHex(mathcolor) : outerColor
  const [first, ...rest] = children
  // `\color{red}{x}^2` means the x alone.
  if (first && scriptNames.includes(first.name) && isTexGroup(first.children[0])) {
    const [base, ...scripts] = first.children
    const colored = { ...first, children: [branch('mstyle', [base], { mathcolor }), ...scripts] }
    const parts = [colored, ...rest].map((child) => colorGroups(child, outerColor))
    return branch('mrow', parts, others)
  }
  const isForFirst = first && isTexGroup(first)
  return branch(
    'mrow',
    children.map((child) => colorGroups(child, child === first || !isForFirst ? color : outerColor)),
    others,
  )
}

/** "#AARRGGBB" stays as it is. */
function toArgbHex(color: string): string {
  const plain = color.replace('\\', '')
  return /^#.{8}$/.test(plain) ? plain : hexRgba2HexArgb(plain)
}
