/*
 * Composes the layout icons from a few shared drawings, which are strings of SVG markup. Joining
 * two strings draws the second over the first, so the order of the parts decides what covers what.
 * Turning or mirroring a drawing yields its siblings, so a change to one shared drawing shows in
 * several icons.
 */
import { createIcon } from './createIcon'
import { box, green, ink, line, mirrored, solid, turned } from './strokes'

const tool = (drawing: string) => createIcon(drawing, { width: 16 })
const small = (drawing: string) => createIcon(drawing, { width: 12 })

/**
 * The basis of four icons: bottomAlign uses it as it is, and topAlign, leftAlign and rightAlign
 * turn it.
 */
const standingOnLine = box(5.5, 3, 5, 8.5) + line('M2 14h12', green)
const crossedByLine = box(5.5, 2.5, 5, 11) + line('M2 8h12', green)
const turnedRight = box(3, 8, 10, 6) + line('M4 5.5q4-4.5 8-1M12.3 1.8v3h-3', green)
const betweenBars = line('M2.5 2.5v11M13.5 2.5v11') + box(6, 5, 4, 6, green)
const flipped = line('M6.5 3v10H2z') + line('M9.5 3v10H14z', green)

const back = (x: number, y: number) => box(x, y, 7, 7)
const front = (x: number, y: number) => solid(`M${x} ${y}h7v7h-7z`, green)

/**
 * In bottomLayer the green square spans 4.5 to 11.5 and is drawn first. White squares then hide
 * its corners, and the outlines come last. Without the white, the green would show through the
 * outlined squares.
 */
export const layoutIcons = {
  bottomAlign: tool(standingOnLine),
  rotateLeft90: tool(mirrored(turnedRight)),
  topAlign: tool(turned(standingOnLine, 2)),
  rotateRight90: tool(turnedRight),
  topLayer: tool(back(1.5, 1.5) + back(7.5, 7.5) + front(4.5, 4.5)),
  bottomLayer: tool(
    front(4.5, 4.5) + solid('M1.5 1.5h6v6h-6zM8.5 8.5h6v6h-6z', '#fff') + box(1.5, 1.5, 6, 6) + box(8.5, 8.5, 6, 6),
  ),
  upLayer: tool(back(2, 2) + front(7, 7)),
  downLayer: tool(front(2, 2) + solid('M7 7h7v7h-7z', '#fff') + back(7, 7)),
  centerAlign: tool(crossedByLine),
  rightAlign: tool(turned(standingOnLine, 3)),
  leftAlign: tool(turned(standingOnLine, 1)),
  horizontalEqualParts: tool(betweenBars),
  verticalEqualParts: tool(turned(betweenBars, 1)),
  horizontalFlip: tool(flipped),
  verticalFlip: tool(turned(flipped, 1)),
  middleAlign: tool(turned(crossedByLine, 1)),
  ratioEnable: small(line('M5 3.5H3.5a2.5 2.5 0 0 0 0 5H5M7 3.5h1.5a2.5 2.5 0 0 1 0 5H7', ink, 1)),
  ratioLock: small(line('M5 3.5H3.5a2.5 2.5 0 0 0 0 5H5M7 3.5h1.5a2.5 2.5 0 0 1 0 5H7M4 6h4', ink, 1)),
}
