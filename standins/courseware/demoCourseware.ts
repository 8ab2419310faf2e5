/*
 * Puts the demo lessons together from slide elements and turns each into a package. The element
 * constants and the contents record are built once, when the module loads, while demoCourseware
 * makes the packages anew at each call, so calls share the same slide objects. It goes through the
 * school's courseware list, looks up each cid in contents, and sets the name last so that the
 * school's name wins. Film, song, pictures and word sounds have two ends that must agree: an
 * element on a slide and the resource with the bytes in the same entry.
 */
import { courseware } from '../school'
import { activitySlides } from './activitySlides'
import { hanziCardElement } from './hanziCardElement'
import { makePackage, type PackageContent } from './makePackage'
import { mindMapElement } from './mindMapElement'
import { pinyinCardElement } from './pinyinCardElement'
import { film, song } from './demoMedia'
import { cake, chocolate } from './demoPictures'
import { poemSlides } from './poemSlides'
import {
  audioElement,
  dropShadow,
  fadeIn,
  outlined,
  pictureElement,
  rectangle,
  ruledPaperElement,
  shapeElement,
  tableElement,
  textElement,
  videoElement,
} from './slideElements'
import { wordCardElement, wordSound } from './wordCardElement'

/**
 * The id is fixed, so a slide can hold one title. It ends at y 140, and the contents of the slides
 * below start at 165 or lower. The poem tasks bring a headline of their own instead.
 */
const title = (text: string) =>
  textElement(text, { id: 'title', x: 80, y: 60, width: 1120, height: 80, fontSize: 56, color: '#FF1F4E8C' })

/**
 * Ends at x 640, which leaves the right side free for fractionBar, whose parts start at 700. Line
 * breaks in the text are written by hand.
 */
const body = (text: string) => textElement(text, { id: 'body', x: 80, y: 180, width: 560, height: 320, fontSize: 36 })

/** A bar cut into equal parts; the first ones are coloured, and the last of these appears at a click. */
const fractionBar = (coloured: number, parts: number) => {
  // The step from one part to the next, not the drawn width: 8 of it stay empty as a gap. Four
  // parts give steps of 120 and rectangles of 112, at x 700, 820, 940 and 1060. The bar thus fills
  // the same 480 for any number of parts.
  const width = 480 / parts
  // Ids count from 1 but index from 0, so the last coloured part has index coloured - 1. With (3,
  // 4), part-1 and part-2 are blue from the start, part-3 fades in and part-4 stays pale. With (1,
  // 4) the single blue part is the one that fades in. If coloured is 0, no index matches and
  // nothing is animated.
  return Array.from({ length: parts }, (_, index) =>
    shapeElement('Rectangle', rectangle(width - 8, 120), {
      id: `part-${index + 1}`,
      x: 700 + index * width,
      y: 260,
      width: width - 8,
      height: 120,
      color: index < coloured ? '#FF367DDA' : '#FFDCE6F2',
      animations: index === coloured - 1 ? [fadeIn('show-part', 1)] : [],
    }),
  )
}

/**
 * The ellipse depends on how demoPictures draws the cake: centre 400,300 and a radius of 254, just
 * inside the plate's 255, so no pixel of the table shows. Its square extent suits the 360 by 360
 * box, and 480 by 320 keeps the 900 by 600 shape of the chocolate. Each caption repeats the x and
 * width of its picture, which centres it below. The captions state what the pictures show, a
 * quarter eaten and five sixths left, so change both together.
 */
const sharedTreats = [
  pictureElement(cake, {
    id: 'cake',
    x: 120,
    y: 170,
    width: 360,
    height: 360,
    name: '蛋糕.png',
    // The cake without its table.
    region: { Ellipse: '400,300,254,254' },
    style: { Effects: [dropShadow] },
  }),
  pictureElement(chocolate, {
    id: 'chocolate',
    x: 640,
    y: 190,
    width: 480,
    height: 320,
    name: '巧克力.png',
    style: { PictureRahmenStyle: { RahmenStyle: 'RectFrame', ImageRahmenWidthIndex: 1 } },
  }),
  textElement('吃掉了四分之一', { id: 'cake-text', x: 120, y: 560, width: 360, height: 60, align: 'Center' }),
  textElement('还剩六分之五', { id: 'chocolate-text', x: 640, y: 560, width: 480, height: 60, align: 'Center' }),
]

/** Face, eyes and mouth. */
const smile =
  'M70 0A70 70 0 0 1 70 140A70 70 0 0 1 70 0ZM47 42A7 9 0 0 1 47 60A7 9 0 0 1 47 42Z' +
  'M93 42A7 9 0 0 1 93 60A7 9 0 0 1 93 42ZM34 82C48 114 92 114 106 82C92 104 48 104 34 82Z'

/** Three quarters of a pizza and what a child has to say about them. */
const pizza = [
  shapeElement('Circle', '', { id: 'plate', x: 130, y: 200, width: 400, height: 400, color: '#FFDCE6F2' }),
  shapeElement('Fan', 'M380 190A190 190 0 1 0 190 380L190 190Z', {
    id: 'pizza',
    x: 140,
    y: 210,
    width: 380,
    height: 380,
    color: '#FFF0A030',
    adjusts: { 0: [1, 0.5], 1: [0.5, 0.5], 2: [0.5, 1], 3: [0.5, 0.5] },
  }),
  shapeElement('LineArrowEnd', '', {
    id: 'arrow',
    x: 560,
    y: 360,
    width: 160,
    height: 60,
    color: '#FF1F4E8C',
    lineType: 'EndArrow',
    adjusts: { 0: [0, 1], 1: [1, 0] },
  }),
  shapeElement('RectangleBubble', '', {
    id: 'answer',
    x: 750,
    y: 230,
    width: 400,
    height: 150,
    text: '还剩四分之三！',
    adjusts: { 0: [0.1, 0], 1: [0.7, 1.3] },
  }),
  shapeElement('SmilingFace', smile, {
    id: 'child',
    x: 960,
    y: 440,
    width: 140,
    height: 140,
    color: '#FFFFCC33',
    stroke: '#FF8A5A00',
  }),
]

/**
 * Both players name their file by resource id, and the bytes get into the package through the
 * resources of demo-1. The play points, 2 and 6, lie within the ten seconds of the film. The film
 * ends at x 848, so the song and its caption begin at 880.
 */
const filmAndSong = [
  videoElement({
    id: 'film',
    x: 80,
    y: 190,
    width: 768,
    height: 432,
    file: film.id,
    name: '四分之一.webm',
    playPoints: [2, 6],
  }),
  textElement('课间一起唱：', { id: 'song-text', x: 880, y: 300, width: 320, height: 60 }),
  audioElement({ id: 'song', x: 880, y: 370, file: song.id, name: '小星星.wav' }),
]

/** Words to find, a poem in columns, a list, art text and a link. */
const poemTasks = [
  textElement('诗词小挑战', {
    id: 'headline',
    x: 80,
    y: 40,
    width: 600,
    height: 110,
    fontSize: 72,
    isBold: true,
    effects: outlined('#FFED7D31'),
  }),
  textElement('床前明月光，\n疑是地上霜。\n举头望明月，\n低头思故乡。', {
    id: 'gaps',
    x: 80,
    y: 190,
    width: 400,
    height: 240,
    fontSize: 40,
    hidden: [
      [2, 3],
      [27, 2],
    ],
  }),
  textElement('白日依山尽，\n黄河入海流。\n欲穷千里目，\n更上一层楼。', {
    id: 'columns',
    x: 800,
    y: 150,
    width: 260,
    height: 320,
    fontSize: 40,
    arrangingType: 'Vertical',
  }),
  textElement('读一读\n背一背\n写一写', {
    id: 'tasks',
    x: 80,
    y: 470,
    width: 400,
    height: 160,
    marker: 'Decimal1',
    animations: [fadeIn('show-tasks', 1)],
  }),
  textElement('回到《静夜思》', {
    id: 'back',
    x: 800,
    y: 560,
    width: 300,
    height: 60,
    color: '#FF1764E0',
    link: 'qzaction://SlideJump?slideId=slide-1',
  }),
]

/**
 * Both words come from the poem 静夜思 in the same package. The cards are given just the word, as
 * hanziCardElement works out the readings. The line below runs from the left edge of the first
 * card, 160, to the right edge of the second, 1120.
 */
const newCharacters = [
  hanziCardElement('明月', { id: 'moon', x: 160, y: 190, width: 360, height: 261 }),
  hanziCardElement('故乡', { id: 'home', x: 760, y: 190, width: 360, height: 261 }),
  textElement('看一看笔顺，读一读，再写一写。', { id: 'characters-task', x: 160, y: 540, width: 960, height: 60 }),
]

/**
 * Answers and remarks repeat the text of cells in the last column, so a changed cell needs the
 * same change there. Each row must also add up: 8 pieces less 3 leave 5, hence 八分之五, and 10 less 3
 * leave 7, hence 十分之七. The columns add up to 1000, from x 140 to 1140.
 */
const fractionTable = tableElement({
  id: 'fractions',
  x: 140,
  y: 190,
  columnWidths: [280, 240, 240, 240],
  rowHeight: 76,
  answers: ['八分之五', '十分之七'],
  remarks: { 四分之三: ['想一想', '平均分成 4 份，取走 1 份，还剩 3 份。'] },
  cells: [
    ['分的东西', '平均分成', '取走', '还剩'],
    ['披萨', '4 份', '1 份', '四分之三'],
    ['巧克力', '6 块', '1 块', '六分之五'],
    ['蛋糕', '8 块', '3 块', '八分之五'],
    ['绳子', '10 段', '3 段', '十分之七'],
  ],
})

/**
 * These cards get a height but no width, so a longer text in the first of the lower two needs a
 * look at whether it still ends before x 820.
 */
const spokenLines = [
  pinyinCardElement('床前明月光', { id: 'first-line', x: 130, y: 190, height: 190 }),
  // There is room for their tones.
  pinyinCardElement('月', { id: 'moon-sound', x: 130, y: 460, height: 150 }),
  pinyinCardElement('啊', { id: 'a-sound', x: 820, y: 460, height: 150 }),
]

/** Branches open one by one while the class recalls them. */
const whatWeLearned = mindMapElement({
  id: 'what-we-learned',
  x: 640,
  y: 410,
  text: '分数',
  right: [
    ['意义', ['平均分'], ['取其中几份']],
    ['写法', ['分子'], ['分数线'], ['分母']],
  ],
  left: [
    ['几分之一', ['四分之一'], ['六分之一']],
    ['生活中的分数', ['披萨'], ['巧克力'], ['蛋糕']],
  ],
})

/**
 * The keys must equal the cids in the school's courseware list, since demoCourseware finds the
 * slides by them. Resources have to name whatever file the elements of the same entry use; an
 * entry without such files leaves them out. The slides written out here carry no ids, yet the link
 * in poemTasks goes to slide-1 and its text promises 静夜思, so keep that poem first in demo-2.
 */
const contents: Record<string, PackageContent> = {
  'demo-1': {
    slides: [
      { SlideName: '封面', Elements: [title('认识分数'), body('三年级数学')] },
      {
        SlideName: '几分之一',
        TransitionKey: 'Fade',
        Duration: 5_000_000,
        Elements: [title('四分之一'), body('把一个长方形平均分成四份，\n每份是它的四分之一。'), ...fractionBar(1, 4)],
      },
      {
        SlideName: '几分之几',
        Elements: [title('四分之三'), body('三个四分之一就是四分之三。'), ...fractionBar(3, 4)],
      },
      { SlideName: '圆里的分数', Elements: [title('圆里的分数'), ...pizza] },
      { SlideName: '生活中的分数', Elements: [title('生活中的分数'), ...sharedTreats] },
      { SlideName: '还剩几分之几', Elements: [title('还剩几分之几'), fractionTable] },
      { SlideName: '看一看，听一听', Elements: [title('看一看，听一听'), ...filmAndSong] },
      { SlideName: '我们学会了', Elements: [title('我们学会了'), whatWeLearned] },
    ],
    resources: [cake, chocolate, film, song],
  },
  'demo-2': {
    slides: [
      {
        SlideName: '静夜思',
        Elements: [title('静夜思'), body('床前明月光，\n疑是地上霜。\n举头望明月，\n低头思故乡。')],
      },
      {
        SlideName: '登鹳雀楼',
        Elements: [title('登鹳雀楼'), body('白日依山尽，\n黄河入海流。\n欲穷千里目，\n更上一层楼。')],
      },
      ...poemSlides,
      { SlideName: '诗词小挑战', Elements: poemTasks },
      { SlideName: '生字', Elements: [title('生字'), ...newCharacters] },
      { SlideName: '拼音', Elements: [title('拼音'), ...spokenLines] },
    ],
  },
  'demo-3': {
    slides: [
      {
        SlideName: '抄写句子',
        Elements: [
          title('抄写句子'),
          ruledPaperElement('Good morning!\nHow are you?', {
            id: 'sentences',
            x: 80,
            y: 165,
            width: 571,
            height: 292.5,
          }),
          ruledPaperElement('', { id: 'copy', x: 80, y: 485, width: 148, height: 152.25 }),
        ],
      },
      {
        SlideName: '新单词',
        Elements: [
          title('新单词'),
          wordCardElement('happy', { id: 'happy', x: 80, y: 180, width: 480, height: 300 }),
          wordCardElement('morning', { id: 'morning', x: 680, y: 180, width: 520, height: 260 }),
        ],
      },
    ],
    resources: [wordSound('happy'), wordSound('morning')],
  },
  'demo-4': { slides: activitySlides },
}

/** The courseware that the demo teacher finds in the cloud files. */
export const demoCourseware = () =>
  courseware.map(({ cid, name }) => ({ cid, name, files: makePackage({ ...contents[cid], name }) }))
