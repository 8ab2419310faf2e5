import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { createElement, type FunctionComponent } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { BrokenSlide, LostCloud } from '../../src/sdk/play/opening/failurePictures.tsx'

const blue = '#1764E0'
const slate = '#191E22'
const grey = '#626773'
const amber = '#FFB65D'
const green = '#00C881'

const glyphFolder = resolve(import.meta.dirname, '../../node_modules/@phosphor-icons/core/assets')

interface Spot {
  size: number
  x?: number
  y?: number
  color?: string
  style?: 'fill' | 'regular' | 'bold'
}

function svg(width: number, height: number, content: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`
}

/** A drawing of the icon package, placed inside a larger one. */
function glyph(name: string, { size, x = 0, y = 0, color = grey, style = 'fill' }: Spot) {
  const file = resolve(glyphFolder, style, style === 'regular' ? `${name}.svg` : `${name}-${style}.svg`)
  const [, paths] = /<svg[^>]*>(.*)<\/svg>/s.exec(readFileSync(file, 'utf8'))!
  return `<g fill="${color}" transform="translate(${x} ${y}) scale(${size / 256})">${paths}</g>`
}

const icon = (name: string, size: number, color = grey, style: Spot['style'] = 'fill') =>
  svg(size, size, glyph(name, { size, color, style }))

/** Headers of tool windows show it at half its size. */
const badge = (name: string, color: string) =>
  svg(
    48,
    48,
    `<rect width="48" height="48" rx="12" fill="${color}"/>${glyph(name, { size: 32, x: 8, y: 8, color: '#fff' })}`,
  )

/** Readable on a black slide and on white paper. */
const roundButton = (name: string) =>
  svg(
    64,
    64,
    `<circle cx="32" cy="32" r="31" fill="${slate}" fill-opacity=".7"/>${glyph(name, { size: 32, x: 16, y: 16, color: '#fff', style: 'bold' })}`,
  )

/** A cursor with its tip at the lower left, to be seen on black and white slides. */
const penCursor = svg(
  32,
  32,
  `<path d="M3 29l3-9 15-15q2-2 4 0l2 2q2 2 0 4l-15 15z" fill="${slate}" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>`,
)

/** Draws figures with its tip, in the middle at the top. */
const figurePen = svg(
  9,
  24,
  `<path d="M4.5 .5L8.5 8V21.5q0 2-2 2H2.5q-2 0-2-2V8z" fill="${slate}" stroke="#fff" stroke-linejoin="round"/>`,
)

/** Views turn it in eight steps. */
const spinner = svg(
  64,
  64,
  Array.from(
    { length: 8 },
    (_, step) =>
      `<rect x="29" y="4" width="6" height="16" rx="3" fill="#fff" fill-opacity="${(step + 1) / 8}" transform="rotate(${step * 45} 32 32)"/>`,
  ).join(''),
)

const emptyPicture = (name: string, width: number, height: number) =>
  svg(
    width,
    height,
    `<rect width="${width}" height="${height}" fill="#F2F3F5"/>${glyph(name, { size: height / 2, x: width / 2 - height / 4, y: height / 4, color: '#C9CDD4' })}`,
  )

/** The player draws it itself, because it may have lost the server of its pictures. */
const failure = (Picture: FunctionComponent) =>
  renderToStaticMarkup(createElement(Picture)).replace(
    '<svg ',
    '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="186" ',
  )

const nothingFound = svg(
  240,
  200,
  `${glyph('book-open', { size: 170, x: 35, y: 20, color: '#A8C7F5', style: 'regular' })}<circle cx="190" cy="50" r="12" fill="${amber}"/>`,
)

/** The arrow shows on dark and light ground; the pointer's hot spot is the middle. */
const turnCursor = svg(
  32,
  32,
  `<g stroke="#fff" stroke-width="40" stroke-linejoin="round">${glyph('arrow-clockwise', { size: 22, x: 5, y: 5, color: '#fff', style: 'bold' })}</g>${glyph('arrow-clockwise', { size: 22, x: 5, y: 5, color: slate, style: 'bold' })}`,
)

const rotateOrigin = svg(
  40,
  40,
  `<circle cx="20" cy="20" r="16" fill="#fff" stroke="#00aaff" stroke-width="3"/><path d="M20 10v20M10 20h20" stroke="#00aaff" stroke-width="3" stroke-linecap="round"/><circle cx="20" cy="20" r="4" fill="#00aaff"/>`,
)

const poemSlide = svg(
  1280,
  720,
  `<rect width="1280" height="720" fill="#F7F1E3"/><circle cx="1020" cy="170" r="70" fill="#EFD9B4"/>
  <path d="M0 560q160-130 320-60t300-70 330 80 330-60v270H0z" fill="#DCE3DC"/>
  <path d="M0 630q220-100 420-30t400-40 460 40v120H0z" fill="#BFCDC6"/>
  <path d="M0 690q300-60 640-20t640-20v70H0z" fill="#9DB2AA"/>
  <rect x="24" y="24" width="1232" height="672" fill="none" stroke="#C9B48A" stroke-width="2"/>`,
)

/** Materials of art text. The noise makes grain out of a plain colour. */
const texture = (base: string, frequency: string, grain: string) =>
  svg(
    128,
    128,
    `<filter id="grain"><feTurbulence type="fractalNoise" baseFrequency="${frequency}" numOctaves="2" seed="3" stitchTiles="stitch"/><feColorMatrix values="${grain}"/></filter><rect width="128" height="128" fill="${base}"/><rect width="128" height="128" filter="url(#grain)"/>`,
  )
const darkGrain = '0 0 0 0 0.2  0 0 0 0 0.1  0 0 0 0 0  0.9 0 0 0 -0.15'
const lightGrain = '0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  1.2 0 0 0 -0.3'

const mindMapColors: Record<string, string> = {
  Black: '#77798C',
  Blue: '#4BA2F9',
  Orange: '#FF9D45',
  Purple: '#9B7BF2',
  Red: '#F4696B',
  White: '#FFFFFF',
}

/** A small map of the layout in the skin's colours. */
function mindMapSkin(layout: string, skin: string) {
  const line = skin === 'White' || !mindMapColors[skin] ? '#77798C' : mindMapColors[skin]
  const node = (x: number, y: number, width: number, isRoot = false) => {
    if (skin === 'Transform') return `<path d="M${x + 4} ${y + 8}h${width - 8}" stroke="#464646" stroke-width="3"/>`
    if (skin === 'Underline') return `<path d="M${x} ${y + 14}h${width}" stroke="${line}" stroke-width="3"/>`
    const fill = mindMapColors[skin]
    return `<rect x="${x}" y="${y}" width="${width}" height="16" rx="4" fill="${fill}" fill-opacity="${isRoot ? 1 : 0.45}" stroke="${line}"/>`
  }
  const shapes: Record<string, [lines: string, nodes: string]> = {
    mind: [
      'M50 45H80M50 45q15 0 15-28h15M50 45q15 0 15 28h15',
      node(10, 37, 44, true) + node(80, 9, 50) + node(80, 37, 50) + node(80, 65, 50),
    ],
    org: [
      'M70 25v20M25 62V45h90v17M70 45v17',
      node(45, 9, 50, true) + node(5, 62, 40) + node(50, 62, 40) + node(95, 62, 40),
    ],
    fish: [
      'M45 45h90M65 45l20-25M65 45l20 25M100 45l20-25M100 45l20 25',
      node(5, 37, 42, true) + node(68, 6, 30) + node(68, 68, 30) + node(105, 6, 30) + node(105, 68, 30),
    ],
  }
  const [lines, nodes] = shapes[layout]
  return svg(140, 90, `<path d="${lines}" fill="none" stroke="${line}" stroke-width="2"/>${nodes}`)
}

function mindMapSkins() {
  const skins = [...Object.keys(mindMapColors), 'Transform', 'Underline']
  return ['mind', 'org', 'fish'].flatMap((layout) =>
    skins
      .filter((skin) => layout !== 'org' || skin !== 'Underline')
      .map((skin) => [`mindMap_mindSkin_${layout}${skin}`, mindMapSkin(layout, skin)] as const),
  )
}

// A frame's pieces lie around a picture and repeat along its edges. Each is square; the picture begins this far from
// the inner edge of a top bar.
const frameWidths = [
  { name: '01', size: 40, overlap: 11 },
  { name: '02', size: 50, overlap: 16 },
  { name: '03', size: 65, overlap: 16 },
]

/** What a style paints on a top bar, and again on its left neighbour. `edge` is where the picture begins. */
const frameStyles: Record<string, (size: number, edge: number) => string> = {
  'inner-shadow': (size, edge) =>
    `<rect y="${edge}" width="${size}" height="${size - edge}" fill="url(#in)"/><rect y="${edge - 6}" width="${size}" height="6" fill="#fff"/>`,
  'shadow-bottom': (size, edge) =>
    `<rect y="${edge - 18}" width="${size}" height="10" fill="url(#out)"/><rect y="${edge - 8}" width="${size}" height="12" fill="#fff"/>`,
  flower: (size, edge) => {
    const middle = edge - 2
    const petals = [0, 72, 144, 216, 288].map(
      (turn) =>
        `<circle cx="${size / 2}" cy="${middle - 5}" r="4" fill="#F7A8B8" transform="rotate(${turn} ${size / 2} ${middle})"/>`,
    )
    return `<path d="M0 ${middle}h${size}" stroke="#8CC8A0" stroke-width="2"/>${petals.join('')}<circle cx="${size / 2}" cy="${middle}" r="3" fill="${amber}"/>`
  },
  cross: (size, edge) => {
    const step = size / 5
    const stitches = [0, 1, 2, 3, 4].map((index) => `M${index * step + 1} ${edge - 5}l${step - 2} 8m0-8l${2 - step} 8`)
    return `<path d="${stitches.join('')}" fill="none" stroke="#D0665C" stroke-width="1.5"/>`
  },
}

const shades = `<defs>
  <linearGradient id="in" x2="0" y2="1"><stop stop-opacity=".35"/><stop offset="1" stop-opacity="0"/></linearGradient>
  <linearGradient id="out" x2="0" y2="1"><stop stop-opacity="0"/><stop offset="1" stop-opacity=".3"/></linearGradient></defs>`

/** Quarter turns from the top bar, and from the top left corner. */
const barTurns = { 'top-bar': 0, 'right-bar': 1, 'bottom-bar': 2, 'left-bar': 3 }
const cornerTurns = { 'left-top-corner': 0, 'right-top-corner': 1, 'right-bottom-corner': 2, 'left-bottom-corner': 3 }

function pictureFrames() {
  return Object.entries(frameStyles).flatMap(([style, paint]) =>
    frameWidths.flatMap(({ name, size, overlap }) => {
      const edge = size - overlap
      const turned = (turns: number, content: string) =>
        svg(size, size, `${shades}<g transform="rotate(${turns * 90} ${size / 2} ${size / 2})">${content}</g>`)
      const bar = paint(size, edge)
      // The two bars meet on the diagonal. The last pixels are left to the bars beside, which reach below the corner.
      const end = size - 1
      const shift = style === 'flower' ? edge - 2 - size / 2 : edge - 6
      const corner = `<clipPath id="a"><path d="M0 0h${end}V${end}z"/></clipPath><clipPath id="b"><path d="M0 0v${end}h${end}z"/></clipPath>
        <g clip-path="url(#a)"><g transform="translate(${shift} 0)">${bar}</g></g>
        <g clip-path="url(#b)"><g transform="matrix(0 1 1 0 0 ${shift})">${bar}</g></g>`
      return [
        ...Object.entries(barTurns).map(([piece, turns]) => [piece, turned(turns, bar)]),
        ...Object.entries(cornerTurns).map(([piece, turns]) => [piece, turned(turns, corner)]),
      ].map(([piece, drawing]) => [`picture_${style}_${name}_${piece}`, drawing] as const)
    }),
  )
}

/** A wooden board with room for writing. */
const woodenBoard = (width: number, height: number) =>
  svg(
    width,
    height,
    `<rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="20" fill="#E9B872" stroke="#B9793B" stroke-width="4"/>
    <rect x="14" y="14" width="${width - 28}" height="${height - 28}" rx="12" fill="#FFF3DC"/>`,
  )

const scoreBoard = svg(
  412,
  168,
  `<rect x="4" y="24" width="404" height="120" rx="60" fill="#8C5233"/><circle cx="72" cy="84" r="64" fill="${amber}" stroke="#8C5233" stroke-width="8"/>${glyph('star', { size: 80, x: 32, y: 42, color: '#fff' })}`,
)

const successMedal = svg(
  240,
  240,
  `<path d="M70 140L50 232l70-32 70 32-20-92z" fill="${amber}"/><circle cx="120" cy="96" r="88" fill="${green}" stroke="#fff" stroke-width="8"/>${glyph('check', { size: 120, x: 60, y: 36, color: '#fff', style: 'bold' })}`,
)

/** The pictures that the SDK shows, as SVG, by key without its beginning. */
export const drawings: Record<string, string> = {
  check: icon('check-square', 32, blue),
  no_check: icon('square', 32, grey, 'regular'),

  activity_Reset: svg(
    100,
    100,
    `<circle cx="50" cy="50" r="48" fill="${blue}"/>${glyph('arrow-counter-clockwise', { size: 60, x: 20, y: 20, color: '#fff', style: 'bold' })}`,
  ),
  activity_CheckAnswerBackground: svg(272, 104, `<rect width="272" height="104" rx="52" fill="${blue}"/>`),
  activity_allTrueTips: successMedal,
  activity_judge_edit_JudgeEditTitle: woodenBoard(1020, 290),
  activity_judge_edit_JudgeEditDifficulty: woodenBoard(606, 160),
  activity_GroupCompetition_Title: woodenBoard(1028, 296),
  activity_competition_score: scoreBoard,
  activity_Pause: icon('pause-circle', 96, '#8C5233'),

  audio_ic_sound_playing_1: icon('speaker-none', 48),
  audio_ic_sound_playing_2: icon('speaker-low', 48),
  audio_ic_sound_playing_3: icon('speaker-high', 48),
  audio_icon_collapse: icon('caret-up', 48),
  audio_icon_expand: icon('caret-down', 48),

  common_ic_back: roundButton('arrow-left'),
  common_ic_close: roundButton('x'),
  common_ic_feedback: icon('chat-text', 32),
  common_ic_hyperlink: badge('link', blue),
  common_ic_move: icon('arrows-out-cardinal', 32),
  common_ic_on: icon('toggle-right', 64, blue),
  common_ic_off: icon('toggle-left', 64, '#C9CDD4'),
  common_ic_rotate: icon('arrow-clockwise', 32),
  common_turn_over: icon('flip-horizontal', 32),
  common_wifi: icon('wifi-high', 32),
  common_loading_white: spinner,
  common_slide_thumbnail_default: emptyPicture('image', 320, 180),

  'dictation_listen-16': badge('headphones', '#9B7BF2'),
  dictation_dictation_change_title: icon('pencil-simple', 48),
  dictation_dictation_ok: icon('check-circle', 48, blue),

  failure_analysisFailure_pc_4: failure(BrokenSlide),
  failure_analysisFailure_pc_16: failure(BrokenSlide),
  failure_chromePlease_pc: failure(LostCloud),
  failure_fetchFailure_pc: failure(LostCloud),
  failure_linkFailure_pc: failure(BrokenSlide),

  geometry_tool_ic_geometry_cursor: figurePen,
  sketchpad_eraser: icon('eraser', 32),
  sketchpad_pen: penCursor,

  mindMap_ic_image: icon('image', 32),
  mindMap_ic_voice: icon('speaker-high', 32),
  mindMap_ic_video: icon('video-camera', 32),
  mindMap_ic_edit: icon('pencil-simple', 32),
  mindMap_ic_edit_finish: icon('check', 32, blue, 'bold'),
  mindMap_ic_delete: icon('trash', 32),
  ...Object.fromEntries(mindMapSkins()),

  picture_loading: emptyPicture('image', 320, 180),
  picture_placeholder: emptyPicture('image-broken', 320, 180),
  ...Object.fromEntries(pictureFrames()),
  'slide_phone-preview': emptyPicture('device-mobile', 640, 360),

  poetry_btn_Close_gray: icon('x-circle', 48, '#A9AEB8'),
  poetry_ic_poetry_blue: icon('scroll', 64, blue),
  poetry_my_poetry_not_found: nothingFound,
  poetry_poetry_bg: poemSlide,
  poetry_sub_script_my_poetry: svg(
    64,
    64,
    `<path d="M0 0h64v64z" fill="${amber}"/>${glyph('user', { size: 26, x: 34, y: 4, color: '#fff' })}`,
  ),
  poetry_works_focus: icon('check-circle', 64, blue),

  questionCard_questionBank: badge('question', '#FF9D45'),

  // They fill the green, orange, blue and black looks of art text.
  text_material1: texture('#70AD47', '0.04 0.05', lightGrain),
  text_material2: texture('#ED7D31', '0.02 0.3', darkGrain),
  text_material3: texture('#4472C4', '0.08', lightGrain),
  text_material4: texture('#3A3A3A', '0.9', darkGrain),

  'third-tool_ic_iframe_experiment': badge('flask', green),
  'third-tool_ic_iframe_math_board': badge('function', blue),
  'third-tool_ic_iframe_periodic_table': badge('grid-nine', '#9B7BF2'),
  'third-tool_ic_iframe_physical_graph': badge('circuitry', '#4BA2F9'),
  'third-tool_ic_iframe_question_card': badge('cards', '#FF9D45'),
  'third-tool_ic_iframe_video': badge('play-circle', '#F4696B'),

  widget_ic_rotate_origin: rotateOrigin,
  widget_ic_spin: turnCursor,

  'word-card_icon_read': icon('speaker-high', 48, blue),
  'word-card_icon_word-card-dialog-icon': badge('text-aa', '#FF9D45'),
}

/** Drawings that are pictures in motion: the markup at a moment between 0 and 1. */
export const animations: Record<string, { width: number; height: number; at(time: number): string }> = {
  common_loading: {
    width: 300,
    height: 100,
    at: (time) =>
      svg(
        300,
        100,
        [blue, green, amber, '#F4696B']
          .map((color, index) => {
            const lift = Math.max(0, Math.sin((time - index / 8) * 2 * Math.PI)) * 20
            return `<circle cx="${105 + index * 30}" cy="${60 - lift}" r="8" fill="${color}"/>`
          })
          .join(''),
      ),
  },
  common_loading_new: ring(blue),
  common_ic_loading_green: ring(green),
}

function ring(color: string) {
  const at = (time: number) =>
    svg(
      64,
      64,
      `<circle cx="32" cy="32" r="26" fill="none" stroke="${color}" stroke-opacity=".2" stroke-width="6"/><circle cx="32" cy="32" r="26" fill="none" stroke="${color}" stroke-width="6" stroke-linecap="round" stroke-dasharray="45 119" transform="rotate(${time * 360} 32 32)"/>`,
    )
  return { width: 64, height: 64, at }
}

/** The media player reads its control icons out of one file, by the ids of its symbols. */
export function controlIconSheet() {
  const symbols = {
    play: 'play',
    pause: 'pause',
    restart: 'arrow-counter-clockwise',
    rewind: 'rewind',
    'fast-forward': 'fast-forward',
    volume: 'speaker-high',
    muted: 'speaker-x',
    settings: 'gear',
    download: 'download-simple',
    'enter-fullscreen': 'corners-out',
    'exit-fullscreen': 'corners-in',
  }
  const content = Object.entries(symbols).map(
    ([id, name]) =>
      `<symbol id="player-${id}" viewBox="0 0 256 256">${glyph(name, { size: 256, color: 'currentColor' })}</symbol>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg">${content.join('')}</svg>`
}
