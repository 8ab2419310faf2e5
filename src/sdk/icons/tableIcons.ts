/*
 * Draws the table icons from two row pictures. The column icons and the row below are quarter
 * turns of these, so changing one picture changes each icon turned from it.
 */
import { createIcon } from './createIcon'
import { box, green, line, turned } from './strokes'

const tool = (drawing: string) => createIcon(drawing, { width: 16 })

/**
 * Three quarter turns clockwise make the upward arrow point left, one makes it point right.
 */
const insertedAbove = box(2, 9, 12, 5) + line('M8 7V2M5.5 4.5 8 2l2.5 2.5', green)
const deleted = box(2, 2, 12, 5) + line('M5.5 9.5l5 5m0-5-5 5', green)

export const tableIcons = {
  deleteRow: tool(deleted),
  deleteColumn: tool(turned(deleted, 3)),
  insertColumnLeft: tool(turned(insertedAbove, 3)),
  insertColumnRight: tool(turned(insertedAbove, 1)),
  insertRowAbove: tool(insertedAbove),
  insertRowBelow: tool(turned(insertedAbove, 2)),
}
