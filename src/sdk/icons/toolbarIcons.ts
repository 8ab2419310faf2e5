/*
 * Draws the toolbar icons as strings of SVG markup and wraps them into icons. Shapes are joined
 * with plus, and a later shape is painted over an earlier one, so a background card has to come
 * before its white details. Most drawings pass through one of two small wrappers that fix the
 * icon's width, while those on the grid of 1024 units go straight to createScalingIcon. Parts used
 * by more than one icon are constants or small functions above the table.
 */
import { createIcon, createScalingIcon } from './createIcon'
import { box, card, disc, green, ink, letter, line, mirrored, ring, solid } from './strokes'

/**
 * These colours are private to the module, whereas green and ink are shared with the other icon
 * modules. The grey and the red are written out again in sdkIcons, and the red also in textIcons,
 * so a change here does not reach those icons.
 */
const blue = '#4BA2F9'
const violet = '#9B7BF2'
const amber = '#FFB65D'
const orange = '#FF9D45'
const grey = '#77798C'
const red = '#F4696B'

/**
 * Drawings for this wrapper are laid out on a square of 20 units, so helpers that need the size,
 * such as plate and mirrored, must be given 20 along with it.
 */
const element = (drawing: string) => createIcon(drawing, { width: 20 })
/**
 * On 16 units the default size of mirrored fits, and leftMore can leave it out.
 */
const control = (drawing: string) => createIcon(drawing, { width: 16 })

/** Catches the pointer over the whole square. */
const plate = (size: number) => `<rect width="${size}" height="${size}" fill="#fff" opacity=".01"/>`
/**
 * The tip of the arrow lies at x = 16. Undo mirrors it with size 20, which puts the tip at 20 - 16
 * = 4; the default of 16 would push it to the very edge at 0.
 */
const bendingRight = line('M16 8H8a4.5 4.5 0 0 0 0 9h5M12.5 4.5 16 8l-3.5 3.5', ink, 1.5)
/**
 * The disc is given no colour and so takes the fill of the icon around it, while the chevron stays
 * white. A radius of 8 fills the whole square of 16.
 */
const discWithChevron = disc(8, 8, 8) + line('M6.5 4.5 10 8l-3.5 3.5', '#fff', 1.5)
/**
 * x and y are the top left corner. With a height of 3.5, a node at y = 8.2 has its middle at 9.95,
 * where the connecting lines at y = 10 meet it.
 */
const node = (x: number, y: number, color: string) => card(x, y, 5, 3.5, color)

/**
 * Where a drawing is built with map, join('') is needed, as adding an array to a string would put
 * commas into the markup. In table the two nested maps give four cells of 4.5 at 5 and 10.5, so
 * they leave a gap of 1 and end at 15, 3 short of the card's edge on each side. In check a green
 * disc of radius 11 lies on a white one of 13, which leaves a white rim of 2.
 */
export const toolbarIcons = {
  displayIcon: control(plate(16) + line('M5 3.5v9L12.5 8z', '#fff', 2) + solid('M5 3.5v9L12.5 8z', '#fff')),
  text: element(card(2, 2, 16, 16, grey) + line('M6 6.5h8M10 6.5V14', '#fff', 1.8)),
  geometry: element(solid('M8 2l7 12H1z', violet) + disc(13, 13, 5, violet, 0.5)),
  activity: element(card(2, 3, 12, 12, orange) + disc(13.5, 13, 5, orange, 0.5)),
  hanzi: element(
    card(2, 2, 16, 16, red) + line('M10 2v16M2 10h16', '#fff', 0.6) + line('M5 8h10M10 5v10', '#fff', 1.6),
  ),
  pinyin: element(ring(9, 12.5, 3.5, violet, 1.8) + line('M12.5 9v7M6 5h7', violet, 1.8)),
  media: element(
    plate(20) + card(2, 3, 16, 14, amber) + disc(7, 8, 1.7, '#fff') + solid('M3.5 15.5l5-5 3 3 2-2 3 4z', '#fff', 0.9),
  ),
  poetry: element(card(3, 2, 14, 16, blue) + solid('M11 2h4v8l-2-1.8L11 10z', '#fff', 0.8)),
  redo: element(bendingRight),
  sync: element(line('M4 8a6.5 6.5 0 0 1 11.5-2M16 3v3.5h-3.5M16 12a6.5 6.5 0 0 1-11.5 2M4 17v-3.5h3.5', ink, 1.5)),
  undo: element(mirrored(bendingRight, 20)),
  table: element(
    plate(20) +
      card(2, 2, 16, 16, green) +
      [5, 10.5].map((x) => [5, 10.5].map((y) => card(x, y, 4.5, 4.5, '#fff', 0.9)).join('')).join(''),
  ),
  topic: element(
    node(1, 8.2, blue) +
      line('M8 10h2M12 3.5q-2 0-2 3v7q0 3 2 3M10 10h2', blue) +
      node(13, 1.7, blue) +
      node(13, 8.2, blue) +
      node(13, 14.7, blue),
  ),
  shape: element(plate(20) + card(2, 2, 11, 11, blue) + disc(13, 13, 5, blue, 0.5)),
  file: element(solid('M4 2h8l4 4v12H4z', blue) + solid('M12 2v4h4z', '#fff', 0.6)),
  subject: element(solid('M2 4h6l2 2.5h8V17H2z', green) + card(2, 8, 16, 9, '#fff', 0.25)),
  animation: element(disc(7, 10, 5, violet, 0.35) + disc(10, 10, 5, violet, 0.5) + disc(13, 10, 5, violet)),
  property: element(line('M3 6h14M3 14h14', ink, 1.5) + disc(13, 6, 2.2, green) + disc(7, 14, 2.2, green)),
  home: control(line('M2 7.5 8 2.5l6 5M3.5 6.5v7h9v-7M6.5 13.5v-4h3v4')),
  feedback: control(line('M2 3h12v8.5H8L5 14v-2.5H2zM5 6h6M5 8.5h4')),
  share: control(ring(4, 8, 2) + ring(12, 3.5, 2) + ring(12, 12.5, 2) + line('M5.8 7 10.2 4.5M5.8 9l4.4 2.5')),
  export: control(line('M7 3H3v10h10V9M9.5 2.5h4v4M13.5 2.5 7.5 8.5')),
  import: control(line('M9 3H3v10h10V7M6.5 5.5v4h4M6.5 9.5l7-7')),
  brainMap: element(
    node(1, 8.2, blue) +
      line('M6 10h4l3-6M10 10h3M10 10l3 6', blue) +
      disc(15, 4, 2.2, blue, 0.6) +
      disc(15, 10, 2.2, blue, 0.6) +
      disc(15, 16, 2.2, blue, 0.6),
  ),
  fishboneMap: element(
    line('M2 10h15M6 10l3-6M11 10l3-6M6 10l3 6M11 10l3 6', blue, 1.5) + solid('M15 7l4 3-4 3z', blue),
  ),
  organizationMap: element(
    node(7.5, 2, blue) +
      line('M10 5.5V14M4 14v-4h12v4', blue) +
      node(1.5, 14, blue) +
      node(7.5, 14, blue) +
      node(13.5, 14, blue),
  ),
  geometryLine: createScalingIcon(line('M200 824 824 200M140 764l120 120M764 140l120 120', grey, 56)),
  geometryPolygon: createScalingIcon(line('M280 200h440l144 360-300 270-404-150z', grey, 56)),
  geometryRound: createScalingIcon(ring(512, 512, 360, grey, 56) + disc(512, 512, 48, grey)),
  formula: element(line('M3 11l2.5-1 3 6L12 4h6', blue, 1.6) + line('M12.5 9l4 5m0-5-4 5', blue)),
  drawingBoard: element(card(2, 3, 16, 13, green) + line('M5 10q2.5-5 5 0t5 0', '#fff', 1.5)),
  subjectVideo: element(card(2, 3, 16, 12, blue) + solid('M8.5 6v6l5-3z', '#fff') + line('M7 17.5h6', blue, 1.5)),
  noBookExperiment: element(
    solid('M8 2h4v5l5 9.5Q17 18 15.5 18h-11Q3 18 3 16.5L8 7z', green, 0.4) +
      solid('M6 11h8l3 5.5Q17 18 15.5 18h-11Q3 18 3 16.5z', green),
  ),
  leftMore: control(mirrored(discWithChevron)),
  rightMore: control(discWithChevron),
  superClassify: element([4, 9, 14].map((y) => card(2, y, 9, 3, orange) + card(13, y, 5, 3, orange)).join('')),
  groupCompetition: element(line('M2 5l3.5 9.5L9 5M18 6.5q-1-2-3.5-1.5t-2 2.5 3 2.3 2.5 3.2-3.5 1.5-3-1.8', red, 1.8)),
  gapFilling: element(box(3, 3, 14, 14, green) + line('M7 12h6', green, 2)),
  ballSpelling: element(
    ring(10, 5.5, 3.3, orange, 1.5) + ring(5.5, 13.5, 3.3, orange, 1.5) + ring(14.5, 13.5, 3.3, orange, 1.5),
  ),
  memoryCard: element(
    disc(6, 6, 3.2, green) + disc(14, 14, 3.2, green) + ring(14, 6, 2.5, green, 1.4) + ring(6, 14, 2.5, green, 1.4),
  ),
  sorting: element(
    card(2, 4, 10, 3, blue) +
      card(2, 9, 7, 3, blue) +
      card(2, 14, 4, 3, blue) +
      line('M15.5 4v12M13 13.5l2.5 3 2.5-3', blue, 1.5),
  ),
  check: createIcon(disc(13, 13, 13, '#fff') + disc(13, 13, 11, green) + line('M8 13.5l3.5 3.5 7-7.5', '#fff', 2.2), {
    width: 26,
  }),
  activityModal: element(
    card(2, 3, 16, 14, orange) + card(4.5, 8, 5, 6.5, '#fff', 0.9) + card(11, 8, 4.5, 6.5, '#fff', 0.6),
  ),
  wordCard: element(card(3, 2, 14, 16, orange) + line('M7 11.5 10 4.5l3 7M8 9.2h4M6.5 15h7', '#fff', 1.4)),
  classify: element(
    box(2.5, 2.5, 6, 6, blue) +
      box(2.5, 11.5, 6, 6, blue) +
      box(11.5, 11.5, 6, 6, blue) +
      line('M14.5 1.5l4 4-4 4-4-4z', blue),
  ),
  textMatch: element(box(2.5, 2.5, 6, 6, blue) + box(11.5, 11.5, 6, 6, blue) + line('M8.5 8.5l3 3', blue, 1.5)),
  judge: element(line('M2 6l2.5 2.5L9 3.5M11.5 3.5l5 5m0-5-5 5M3 14h5M12 14h5', orange, 1.7)),
  choice: element(letter('A', 5, 10, 10, green) + line('M13 4 7 16', green, 1.3) + letter('B', 15, 17, 10, green)),
  physicalGraph: element(
    line('M5 5h10v10H5zM5 5l10 10', blue) + [5, 15].map((x) => disc(x, 5, 2.3, blue) + disc(x, 15, 2.3, blue)).join(''),
  ),
}
