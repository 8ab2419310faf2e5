/*
 * Draws the icons for formatting text on a square of 16 units, with more on 12 as the exception.
 * Pictures that several icons share are constants, which the icon table then turns, mirrors or
 * extends, so an edit to one shows in each icon built on it.
 */
import { createIcon } from './createIcon'
import { disc, green, ink, line, mirrored, solid, turned } from './strokes'

const tool = (drawing: string) => createIcon(drawing, { width: 16 })

/**
 * A half turn gives topAlign: the line at 13.5 moves to 2.5 and the arrow points up.
 */
const downOntoLine = line('M2 13.5h12') + line('M8 2.5v8M5 7.5l3 3 3-3', green)
/**
 * One quarter turn brings the green top row to the right edge; mirroring that puts it on the left.
 */
const rows = line('M2.5 3.5h11', green) + line('M2.5 8h11M2.5 12.5h11')
/**
 * The outer lines run from 2.5 to 13.5, so a middle line of 5 is flush left at 2.5, centred at 5.5
 * and flush right at 8.5.
 */
const paragraph = (start: number) => line('M2.5 3.5h11M2.5 12.5h11') + line(`M${start} 8h5`, green)
/**
 * rightIndent repeats these lines instead of mirroring them, because only the triangle flips while
 * the short line stays on the right.
 */
const indentedLeft = line('M2.5 3h11M7.5 8h6M2.5 13h11') + solid('M5.5 5.7v4.6L2 8z', green)
const power = line('M2.5 5.5l6 7m0-7-6 7', ink, 1.4)

export const textIcons = {
  underline: tool(line('M4.5 2.5v5a3.5 3.5 0 0 0 7 0v-5M3.5 14h9')),
  bold: tool(line('M5 3h3.5a2.4 2.4 0 0 1 0 4.8H5zM5 7.8h4.3a2.6 2.6 0 0 1 0 5.2H5z', ink, 1.8)),
  italic: tool(line('M7 3h4.5M4.5 13H9M9.2 3 6.8 13', ink, 1.4)),
  bottomAlign: tool(downOntoLine),
  centerAlign: tool(line('M2 8h12') + line('M8 1v4M6 3.5l2 2 2-2M8 15v-4M6 12.5l2-2 2 2', green)),
  clearFormat: tool(line('M3 3h8M7 3v6.5', ink, 1.4) + line('M8.5 10l4.5 4.5m0-4.5-4.5 4.5', green)),
  directionHorizontal: tool(rows),
  directionVerticalLeft: tool(turned(rows, 1)),
  directionVerticalRight: tool(mirrored(turned(rows, 1))),
  fontColor: tool(line('M4.5 10 8 2l3.5 8M5.8 7.2h4.4', ink, 1.4) + solid('M2.5 12.5h11v2h-11z', '#F4696B')),
  leftAlign: tool(paragraph(2.5)),
  rightAlign: tool(paragraph(8.5)),
  leftIndent: tool(indentedLeft),
  rightIndent: tool(line('M2.5 3h11M7.5 8h6M2.5 13h11') + solid('M2 5.7v4.6L5.5 8z', green)),
  sup: tool(power + line('M11 2.5q2-1.5 2.5 0T11 6h3', green)),
  sub: tool(power + line('M11 10.5q2-1.5 2.5 0T11 14h3', green)),
  middleAlign: tool(paragraph(5.5)),
  more: createIcon([2, 6, 10].map((y) => disc(6, y, 1, ink)).join(''), { width: 12 }),
  painter: tool(line('M3 2.5h9v4H3zM12 4.5h2v4H8V10') + solid('M7 10h2v4.5H7z', green)),
  topAlign: tool(turned(downOntoLine, 2)),
}
