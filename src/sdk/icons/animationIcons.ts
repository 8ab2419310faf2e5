import { createIcon } from './createIcon'
import { ink, line, solid } from './strokes'

const grey = '#77798C'

/** Points to the right, turned clockwise by the degrees. */
const arrow = (degrees: number) =>
  createIcon(`<g transform="rotate(${degrees} 8 8)">${line('M2.5 8h11M9.5 4l4 4-4 4', ink, 1.4)}</g>`, { width: 16 })

/** From the side where the effect starts to the side where it ends. */
const directionIcons = {
  RightToLeft: arrow(180),
  LeftToRight: arrow(0),
  BottomToTop: arrow(270),
  TopToBottom: arrow(90),
  RightBottomToLeftTop: arrow(225),
  LeftBottomToRightTop: arrow(315),
  RightTopToLeftBottom: arrow(135),
  LeftTopToRightBottom: arrow(45),
}

const steppedUp = 'M8 2l5 5h-3v3H6V7H3zM6 11h4v1.3H6zM6 13.2h4v1.3H6z'
const steppedDown = 'M8 14L3 9h3V6h4v3h3zM6 3.7h4V5H6zM6 1.5h4v1.3H6z'
const triangle = 'M4.5 2.5v11L13 8z'
const tappingHand = 'M6 7V3.5a1.2 1.2 0 0 1 2.4 0V7l4 .8q1 .3.8 1.4L12.5 13H7L3.6 9.6q.8-1.2 2.4-.2z'

const command = (drawing: string) => createIcon(drawing, { width: 16 })
const uncolored = (drawing: string) => createIcon(drawing, { width: 16, isUncolored: true })
/** The plate takes the fill too, so the hand is cut out of it. */
const handOnPlate = `<path fill-rule="evenodd" d="M0 0h16v16H0z${tappingHand}"/>`

const orderIcons = {
  downWard: command(solid(steppedDown, grey)),
  moreWhiteNot: uncolored(solid('M3 3.5h10V5H3zM3 7.3h10v1.5H3zM3 11h10v1.5H3z')),
  playNot: uncolored(solid(triangle)),
  play: command(solid(triangle, grey)),
  stop: command(`<rect x="3.5" y="3.5" width="9" height="9" rx="1.5" fill="${grey}"/>`),
  targetSourceNot: uncolored(handOnPlate),
  triggerActive: command(solid(tappingHand, '#00C881')),
  triggerHover: uncolored(handOnPlate),
  upWardNot: uncolored(solid(steppedUp)),
  upWard: command(solid(steppedUp, grey)),
}

export const animationIcons = { common: directionIcons, order: orderIcons }
