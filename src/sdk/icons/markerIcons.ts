/*
 * Draws small previews of list styles: a marker followed by a bar that stands for the text. A
 * marker is a function of a point and an item number, so the same one serves both the icons with
 * two items and those with one. The item helper joins marker and bar, and twoItems and oneItem
 * decide where the items go.
 */
import { createIcon } from './createIcon'
import { disc, letter, line, solid } from './strokes'

const green = '#30C361'

/** Draws the marker of an item around a point, within 5 pixels. */
type Marker = (x: number, y: number, item: number) => string

/**
 * Picks the label by item number, so '1.' and '2.' go to items 0 and 1. There must be a label for
 * each item drawn.
 */
const text =
  (...items: string[]): Marker =>
  (x, y, item) =>
    letter(items[item], x, y + 2, 6, green)

/**
 * Ten corners, 36 degrees apart, alternate between radius 3 and 1.2. Corner 0 is the tip at '0.00
 * -3.00', above the centre because y grows downwards; corner 1 is '0.71 -0.97'. The path's opening
 * M and closing z are added where it is used.
 */
const star = Array.from({ length: 10 }, (_, corner) => {
  const angle = (corner * Math.PI) / 5
  const radius = corner % 2 ? 1.2 : 3
  return `${(radius * Math.sin(angle)).toFixed(2)} ${(-radius * Math.cos(angle)).toFixed(2)}`
}).join('L')

const markers = {
  Box: (x, y) => solid(`M${x - 2} ${y - 2.5}v5l4-2.5z`, green),
  Rect: (x, y) => solid(`M${x - 2} ${y - 2}h4v4h-4z`, green),
  Circle: (x, y) => disc(x, y, 2, green),
  // The star is laid out around the origin, so it is moved to its point.
  Square: (x, y) => `<g transform="translate(${x} ${y})">${solid(`M${star}z`, green)}</g>`,
  Tick: (x, y) => line(`M${x - 2} ${y}l1.5 1.8 3-3.6`, green, 1.2),
  Decimal: text('1.', '2.'),
  Decimal1: text('(1)', '(2)'),
  Decimal2: text('①', '②'),
  UpperLatin: text('A.', 'B.'),
  LowerLatin: text('a.', 'b.'),
} satisfies Record<string, Marker>

/**
 * The bar runs from x 10 to 37, and starting 0.75 above y centres its height of 1.5 on the marker.
 */
const item = (marker: Marker, y: number, index: number, color: string) =>
  marker(4, y, index) + solid(`M10 ${y - 0.75}h27v1.5H10z`, color)

/**
 * The items keep 4 pixels from the top and bottom edges: at height 18 they lie at 4 and 14.
 */
const twoItems = (marker: Marker, width: number, height: number) =>
  createIcon(item(marker, 4, 0, '#999') + item(marker, height - 4, 1, '#999'), { width, height })

/**
 * The item sits halfway down, at 2.5 for a height of 5, and the width ends where the bar does.
 */
const oneItem = (marker: Marker, height: number) =>
  createIcon(item(marker, height / 2, 0, '#666'), { width: 37, height })

/** Previews of the list styles, with two items and with one. */
export const markerIcons = {
  BoxSvg: twoItems(markers.Box, 38, 18),
  RectSvg: twoItems(markers.Rect, 38, 16),
  Decimal1Svg: twoItems(markers.Decimal1, 40, 17),
  TickSvg: twoItems(markers.Tick, 40, 17),
  SquareSvg: twoItems(markers.Square, 40, 19),
  CircleSvg: twoItems(markers.Circle, 38, 16),
  DecimalSvg: twoItems(markers.Decimal, 37, 17),
  Decimal2Svg: twoItems(markers.Decimal2, 39, 20),
  UpperLatinSvg: twoItems(markers.UpperLatin, 39, 18),
  LowerLatinSvg: twoItems(markers.LowerLatin, 39, 17),
  Circle_Svg: oneItem(markers.Circle, 5),
  Box_Svg: oneItem(markers.Box, 7),
  Rect_Svg: oneItem(markers.Rect, 5),
  Decimal1_Svg: oneItem(markers.Decimal1, 6),
  Decimal2_Svg: oneItem(markers.Decimal2, 9),
  Tick_Svg: oneItem(markers.Tick, 6),
  UpperLatin_Svg: oneItem(markers.UpperLatin, 7),
  Square_Svg: oneItem(markers.Square, 7),
  LowerLatin_Svg: oneItem(markers.LowerLatin, 6),
  Decimal_Svg: oneItem(markers.Decimal, 7),
}
