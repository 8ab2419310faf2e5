/*
 * Draws the icons for mind maps and formulas from shared strokes, each in a square of 16 pixels.
 * The drawings are strings joined in painting order, so later parts lie on top, like the white
 * lines on the sheet of remark.
 */
import { createIcon } from './createIcon'
import { box, card, disc, green, line, solid } from './strokes'

const blue = '#4BA2F9'
const paleGreen = '#8FE3BF'
const amber = '#FFB65D'

const picture = (drawing: string) => createIcon(drawing, { width: 16 })
/**
 * Runs from x 2.5 to 6.5, centred on the disc at 4.5, 8 in both expand icons. In expandByNode an
 * upright stroke through the same centre turns it into a plus.
 */
const minus = line('M2.5 8h4', blue, 1.4)

export const mindMapIcons = {
  chemical: picture(line('M8 1.5l4 6.5H4z', blue) + card(2, 10, 12, 1.8, blue) + card(2, 13, 12, 1.8, blue)),
  child: picture(card(1, 5.5, 6, 5, paleGreen) + line('M7 8h3', green) + card(10, 5.5, 5, 5, green)),
  parent: picture(card(1, 5.5, 5, 5, green) + line('M6 8h3', green) + card(9, 5.5, 6, 5, paleGreen)),
  sibling: picture(card(6, 2, 9, 5, paleGreen) + card(6, 9, 9, 5, green) + line('M6 4.5H2.5v7H6', green)),
  summary: picture(line('M2 2q2.5 0 2.5 3t2 3q-2 0-2 3t-2.5 3', green) + card(8, 5, 7, 6, paleGreen)),
  expandByLevel: picture(disc(4.5, 8, 4, blue, 0.3) + minus + line('M10 3h4.5M10 8h4.5M10 13h4.5', blue, 1.4)),
  expandByNode: picture(
    disc(4.5, 8, 4, blue, 0.3) + minus + line('M4.5 6v4M8.5 8h2', blue, 1.4) + box(11, 5.5, 4, 5, blue),
  ),
  formula: picture(line('M8.5 3H2.5L6 8l-3.5 5h6', blue, 1.5) + line('M10.5 8l4 5m0-5-4 5', blue)),
  relation: picture(disc(3, 12, 2, green) + line('M4 10.5Q5.5 4 12 4', green) + solid('M11 1.5 15 4l-4 2.5z', green)),
  remark: picture(
    solid('M3 2h7l3 3v9H3z', amber) + solid('M10 2v3h3z', '#fff', 0.6) + line('M5 7h6M5 9.5h6M5 12h4', '#fff', 1),
  ),
}
