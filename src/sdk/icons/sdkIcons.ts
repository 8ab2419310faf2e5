/*
 * Assembles one nested object of icons from imported groups and a few icons drawn on the spot. A
 * drawing is a string of SVG markup, pieced together with plus, that createIcon or
 * createScalingIcon then turns into an icon.
 */
import { animationIcons } from './animationIcons'
import { commonIcons } from './commonIcons'
import { createIcon, createScalingIcon } from './createIcon'
import { layoutIcons } from './layoutIcons'
import { markerIcons } from './markerIcons'
import { mindMapIcons } from './mindMapIcons'
import { green, ink, line, solid } from './strokes'
import { tableIcons } from './tableIcons'
import { textIcons } from './textIcons'
import { toolbarIcons } from './toolbarIcons'

const grey = '#77798C'

/**
 * Drawn on a grid of 1024 units. The corner blocks are 160 wide and centred on the corners of the
 * outline: 130 + 80 = 210, and 734 + 80 = 814 = 210 + 604.
 */
const square = (sides: string, corners: string) =>
  line('M210 210h604v604H210z', sides, 56) +
  solid('M130 130h160v160H130zM734 130h160v160H734zM130 734h160v160H130zM734 734h160v160H734z', corners)

/**
 * The selected vertex reuses the large square in a 16 unit icon, so it is scaled by 1/64: the
 * stroke of 56 becomes 0.875.
 */
const geometryIcons = {
  editAngle: createIcon(line('M13.5 13H2.5L10.5 3') + line('M5.8 9a5 5 0 0 1 2 4', green), { width: 16 }),
  vertexNormal: createScalingIcon(square(grey, '#F4696B')),
  vertexSelected: createIcon(`<g transform="scale(${16 / 1024})">${square(ink, green)}</g>`, { width: 16 }),
}

/** The icons of the courseware's editor and player. Each is a view, but for one picture address. */
export const sdkIcons = {
  layout: layoutIcons,
  toolbar: toolbarIcons,
  common: commonIcons,
  text: textIcons,
  slide: { newSlide: createIcon(line('M8 2.5v11M2.5 8h11', grey, 1.5), { width: 16 }) },
  table: tableIcons,
  mindMap: mindMapIcons,
  animation: animationIcons,
  propertyPanel: { geometry: geometryIcons, text: { marker: markerIcons } },
  dictation: { feedback: createIcon(line('M2 3h12v8.5H8L5 14v-2.5H2zM5 6h6M5 8.5h4', grey), { width: 16 }) },
}
