/** What the student at this seat works on. */
async function draw(seat: number) {
  // Loaded at the first drawing, so importing this module doesn't load the image library yet.
  const { default: sharp } = await import('sharp')
  return sharp(Buffer.from(screenOf(seat)))
}

/** As I420 planes in the studio range of BT.601. */
export async function drawScreen(seat: number, width: number, height: number) {
  // `fill` stretches the picture to exactly the size asked for. Without the alpha channel there
  // are three bytes to a pixel, which is the step that `toI420` reads in.
  const rgb = await (await draw(seat)).resize(width, height, { fit: 'fill' }).removeAlpha().raw().toBuffer()
  return toI420(rgb, width, height)
}

/** As a PNG file of the whole screen. */
export const drawPicture = async (seat: number): Promise<Buffer> => (await draw(seat)).png().toBuffer()

/**
 * The whole Y plane comes first, then U, then V, each of these with a quarter as many samples. For
 * 4 x 2 pixels that is 8 + 2 + 2 = 12 bytes. Width and height must be even, or the chroma samples
 * no longer fit their planes.
 */
function toI420(rgb: Buffer, width: number, height: number) {
  const pixels = width * height
  const planes = Buffer.alloc((pixels * 3) / 2)
  // Position in the U plane. The matching V sample lies a quarter of the pixel count further on.
  let chromaAt = pixels
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at++) {
      const [r, g, b] = [rgb[at * 3], rgb[at * 3 + 1], rgb[at * 3 + 2]]
      // The weights are scaled by 256, and the added 128 rounds before the shift. Black gives 16,
      // white 16 + 219 = 235.
      planes[at] = 16 + ((66 * r + 129 * g + 25 * b + 128) >> 8)
      // One chroma sample serves a block of two by two pixels. It is taken from the top left
      // pixel, not averaged.
      if (y % 2 || x % 2) continue
      // The weights add up to zero, in the V line too, so every grey gives 128. The shift keeps
      // the sign: pure blue ends at 128 + 112 = 240, pure yellow at 128 - 112 = 16.
      planes[chromaAt] = 128 + ((-38 * r - 74 * g + 112 * b + 128) >> 8)
      planes[chromaAt + pixels / 4] = 128 + ((112 * r - 94 * g - 18 * b + 128) >> 8)
      chromaAt++
    }
  }
  return planes
}

const colours = ['#1764E0', '#00A46C', '#F2711C', '#7C4DFF', '#D6336C']

/** Picks by seat, so that neighbours with the same program still look different. */
const pick = <T>(choices: readonly T[], seat: number) => choices[seat % choices.length]

/**
 * `more` goes into the tag as it stands, for further attributes.
 */
const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`
/**
 * The words aren't escaped, which lets `keyword` and `number` put coloured spans inside a line.
 * Plain words must therefore be free of `<` and `&`, or the SVG can't be parsed.
 */
const text = (x: number, y: number, size: number, fill: string, words: string | number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" ${more}>${words}</text>`
const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('')

/** A program that fills the screen: its title in a bar of its colour, and the ground below it. */
const fullScreen = (title: string, bar: string, ground: string) =>
  rect(0, 0, 1920, 1020, ground) +
  rect(0, 0, 1920, 70, bar) +
  text(40, 46, 28, bar === '#F4F6F9' ? '#191D26' : '#fff', title)

const keyword = (word: string) => `<tspan fill="#C792EA">${word}</tspan>`
const number = (value: number) => `<tspan fill="#FFB65D">${value}</tspan>`

function turtleProgram(seat: number) {
  // Cycles of four, three and five, so the combination repeats only after 60 seats. Seat 7 gets 36
  // petals, radius 150 - 20 = 130 and the third colour.
  const [petals, radius, colour] = [pick([12, 20, 24, 36], seat), 150 - (seat % 3) * 20, pick(colours, seat)]
  // The code shown must match the drawing beside it, so both use the same three values. Each petal
  // count divides 360, which keeps the angle whole: 36 petals turn by 10 degrees.
  const lines = [
    `${keyword('import')} turtle`,
    '',
    'pen = turtle.Pen()',
    `pen.speed(${number(0)})`,
    `pen.color(<tspan fill="#A5D6A7">"${colour}"</tspan>)`,
    '',
    `${keyword('for')} i ${keyword('in')} range(${number(petals)}):`,
    `    pen.circle(${number(radius)})`,
    `    pen.left(${number(360 / petals)})`,
    '',
    'turtle.done()',
  ]
  // Each circle touches the centre of the drawing, as its own centre lies one radius away, and is
  // then turned around that point. The largest reach is 300, from x 1180 to 1780, inside the
  // window that spans 1130 to 1830.
  const circles = times(
    petals,
    (petal) =>
      `<circle cx="${radius}" r="${radius}" transform="translate(1480 480) rotate(${(360 / petals) * petal})" fill="none" stroke="${colour}" stroke-width="4"/>`,
  )
  // SVG paints in document order, so the windows have to come before the text and circles that lie
  // on them.
  return (
    rect(80, 50, 1000, 920, '#1E2530', 'rx="10"') +
    rect(80, 50, 240, 920, '#171C25', 'rx="10"') +
    times(6, (row) => rect(110, 130 + row * 52, pick([150, 110, 130], row + seat), 16, '#4A5568', 'rx="8"')) +
    lines
      .map((line, row) =>
        text(360, 140 + row * 62, 36, '#D8DEE9', line, 'font-family="monospace" xml:space="preserve"'),
      )
      .join('') +
    rect(1130, 90, 700, 760, '#E5E6EB', 'rx="10"') +
    rect(1130, 146, 700, 704, '#fff') +
    text(1154, 128, 24, '#4E5969', '海龟画图') +
    circles
  )
}

function table(seat: number) {
  const months = ['一月', '二月', '三月', '四月', '五月', '六月', '七月', '八月']
  // Gives 30 to 119 mm. As 37 and 90 have no common divisor, the eight months all differ. Seat 1
  // starts with 30 + 53 = 83, and February has 30 + 90 % 90 = 30.
  const rain = months.map((_, month) => 30 + ((month * 37 + seat * 53) % 90))
  // The bars stand on y 820 with 3.6 units to a millimetre, and SVG counts y downwards, hence the
  // subtraction. A value of 83 is 298.8 high and starts at 521.2; the highest possible bar starts
  // at 391.6, still below the chart's title.
  return (
    fullScreen('降水量统计.xlsx', '#217346', '#fff') +
    rect(0, 70, 1920, 90, '#F2F3F5') +
    times(12, (column) => rect(column * 180, 160, 2, 860, '#E5E6EB')) +
    times(13, (row) => rect(0, 160 + row * 66, 1920, 2, '#E5E6EB')) +
    ['月份', '降水量/mm'].map((head, column) => text(30 + column * 180, 206, 30, '#191D26', head)).join('') +
    months
      .map(
        (month, row) =>
          text(30, 272 + row * 66, 30, '#4E5969', month) + text(210, 272 + row * 66, 30, '#4E5969', rain[row]),
      )
      .join('') +
    rect(800, 240, 980, 640, '#fff', 'stroke="#C9CDD4" stroke-width="3"') +
    text(1290, 310, 34, '#191D26', '每月降水量', 'text-anchor="middle"') +
    rain
      .map((value, month) =>
        rect(870 + month * 108, 820 - value * 3.6, 72, value * 3.6, month % 2 ? '#ED7D31' : '#4472C4'),
      )
      .join('')
  )
}

function painting(seat: number) {
  const [sky, hill] = pick([['#CFE8FF', '#7CC68D'], ['#FFE3C2', '#8DBF73'], ['#D9E2FF', '#6DB5A0']] as const, seat) // prettier-ignore
  const house = 700 + (seat % 4) * 120
  // The inner `svg` has a `viewBox` equal to its own place, so coordinates stay those of the whole
  // screen, while the hills are cut off at the edge of the canvas.
  return (
    fullScreen('我的家.png - 画图', '#F4F6F9', '#DDE2EA') +
    times(9, (tool) => rect(620 + tool * 76, 12, 46, 46, pick([...colours, '#191D26', '#FFB65D'], tool), 'rx="8"')) +
    `<svg x="220" y="160" width="1480" height="800" viewBox="220 160 1480 800">` +
    rect(220, 160, 1480, 800, sky) +
    `<circle cx="420" cy="320" r="76" fill="#FFC53D"/><ellipse cx="640" cy="1020" rx="760" ry="340" fill="${hill}"/>` +
    `<ellipse cx="1460" cy="1040" rx="680" ry="300" fill="${hill}" opacity=".8"/>` +
    rect(house, 520, 360, 270, '#FFF1DC') +
    `<path d="M${house - 50} 530L${house + 180} 350L${house + 410} 530Z" fill="#D9534F"/>` +
    rect(house + 50, 640, 90, 150, '#8B5E3C') +
    rect(house + 210, 600, 100, 90, '#8CC8F0', 'stroke="#fff" stroke-width="10"') +
    '</svg>'
  )
}

function webPage(seat: number) {
  // Name and colour are picked as one pair, so they can't get mixed up. Seat 5 gets the third
  // pair.
  const [planet, colour] = pick([['土星', '#E0A458'], ['火星', '#D0603A'], ['海王星', '#5B8DEF']] as const, seat) // prettier-ignore
  const facts = [
    `${planet}是太阳系的八大行星之一。`,
    '它一边自转，一边绕着太阳公转。',
    '天文学家用望远镜和探测器观察它的表面和大气。',
    '想一想：它和地球有哪些相同，又有哪些不同？',
  ]
  // The stars are scattered by remainders instead of at random, so a seat's picture is the same
  // each time. They stay within x 200 to 1699 and y 190 to 549, inside the dark banner.
  return (
    rect(0, 0, 1920, 1020, '#fff') +
    rect(0, 0, 1920, 120, '#DDE2EA') +
    rect(30, 14, 360, 46, '#fff', 'rx="10"') +
    text(56, 46, 24, '#4E5969', `认识${planet}`) +
    rect(160, 68, 1500, 42, '#fff', 'rx="21"') +
    rect(160, 170, 1600, 400, '#14245C', 'rx="16"') +
    times(
      24,
      (star) => `<circle cx="${200 + ((star * 283) % 1500)}" cy="${190 + ((star * 131) % 360)}" r="3" fill="#fff"/>`,
    ) +
    text(240, 350, 84, '#fff', `认识${planet}`) +
    text(240, 430, 34, '#B9C6F2', '太阳系科普课堂') +
    `<circle cx="1400" cy="370" r="130" fill="${colour}"/>` +
    `<ellipse cx="1400" cy="370" rx="230" ry="44" fill="none" stroke="#F4D9A8" stroke-width="14" transform="rotate(-16 1400 370)"/>` +
    facts.map((fact, row) => text(240, 670 + row * 80, 38, '#191D26', fact)).join('')
  )
}

function essay(seat: number) {
  const title = pick(['我的家乡', '一次难忘的旅行', '春天来了'], seat)
  const lines = [
    '　　清晨，阳光洒在小河上，河水闪着金光。',
    '岸边的柳树轻轻摆动，像在向人们招手。我和',
    '爸爸沿着小路慢慢地走，听见鸟儿在枝头唱歌。',
    '　　走过石桥，就是热闹的集市。卖花的奶奶笑',
    '着递给我一朵小花，我高兴极了。',
  ]
  // Shows three to five lines of the text, depending on the seat: seat 6 has 3 + 6 % 3 = 3.
  return (
    fullScreen(`${title}.docx`, '#2B579A', '#DDE2EA') +
    rect(0, 70, 1920, 80, '#F4F6F9') +
    times(10, (tool) => rect(60 + tool * 70, 92, 36, 36, tool % 3 ? '#A9AEB8' : '#2B579A', 'rx="6"')) +
    rect(410, 190, 1100, 830, '#fff') +
    text(960, 300, 54, '#191D26', title, 'text-anchor="middle"') +
    lines
      .slice(0, 3 + (seat % 3))
      .map((line, row) => text(520, 400 + row * 76, 42, '#191D26', line, 'xml:space="preserve"'))
      .join('')
  )
}

function blocks(seat: number) {
  const steps = [
    '当绿旗被点击',
    '重复执行 10 次',
    `移动 ${10 + seat} 步`,
    '碰到边缘就反弹',
    '说“你好！” 2 秒',
    '播放声音 喵',
  ]
  // Belongs to `steps` by index, so a further step needs its colour here as well. The palette on
  // the left goes through `pick`, which wraps around.
  const fills = ['#FFAB19', '#FFAB19', '#4C97FF', '#4C97FF', '#9966FF', '#CF63CF']
  // Steps from the third on are indented by 36, as the contents of the loop above them. The cat's
  // head and eyes share one offset: at seat 8 it is 3 * 90 = 270.
  return (
    fullScreen('小猫散步', '#7C4DFF', '#F4F6F9') +
    rect(0, 70, 380, 950, '#fff') +
    times(7, (kind) => rect(50, 130 + kind * 110, 270, 66, pick(fills, kind * 2 + seat), 'rx="12"')) +
    steps
      .map(
        (step, row) =>
          rect(470 + (row > 1 ? 36 : 0), 190 + row * 84, 430, 80, fills[row], 'rx="10"') +
          text(500 + (row > 1 ? 36 : 0), 242 + row * 84, 32, '#fff', step),
      )
      .join('') +
    rect(1140, 130, 720, 520, '#BFE6FF', 'rx="12"') +
    rect(1140, 520, 720, 130, '#9BD48D') +
    `<circle cx="${1300 + (seat % 5) * 90}" cy="450" r="80" fill="#FFA43A"/>` +
    `<circle cx="${1275 + (seat % 5) * 90}" cy="435" r="10"/><circle cx="${1325 + (seat % 5) * 90}" cy="435" r="10"/>`
  )
}

/** Half of the class writes the program of the lesson. */
const lessonWork = [turtleProgram, table, turtleProgram, painting, turtleProgram, webPage, essay, turtleProgram, blocks]

/**
 * Painted from back to front: desktop, program, taskbar. The list of programs wraps around, so
 * seat 9 works on the same as seat 0. The aspect ratio is given up, so that the picture fills
 * whatever size is asked for.
 */
const screenOf = (seat: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1920 1080" preserveAspectRatio="none" font-family="Noto Sans CJK SC, sans-serif">
  ${rect(0, 0, 1920, 1080, pick(['#2B6195', '#3B7A6E', '#4B5C9B'], seat))}
  ${pick(lessonWork, seat)(seat)}
  ${rect(0, 1020, 1920, 60, '#191E22')}
  ${times(4, (program) => rect(36 + program * 64, 1034, 32, 32, pick(['#35A0FF', '#FFB65D', '#00C881', '#FF7D00'], program), 'rx="8"'))}
  ${text(1790, 1060, 26, '#fff', '10:25')}
  </svg>`
