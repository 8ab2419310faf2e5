import type { PartRecord } from './makePackage'
import { hanziCardElement } from './hanziCardElement'
import { mindMapElement } from './mindMapElement'
import { pinyinCardElement } from './pinyinCardElement'
import { poemPageElement } from './poemPageElement'
import {
  audioElement,
  brush,
  fadeIn,
  pictureElement,
  position,
  richText,
  ruledPaperElement,
  shapeElement,
  tableElement,
  textElement,
  videoElement,
} from './slideElements'

/**
 * Most samples share this id and place, so the id doesn't tell them apart; the formula inside the
 * activity gets `inner` instead. Some builders replace the size: audio is stored as 111 x 64, the
 * pinyin card as 200 x 200 and the mind map as 0 x 0. The table works out its own, which comes to
 * 400 x 200 again.
 */
const box = { id: 'sample', x: 100, y: 80, width: 400, height: 200 }
/**
 * Spread into the experiment, the physical graph and the drawing board, which each add their own
 * title or preview fields.
 */
const addresses = { DisplayUrl: 'https://a.example/show', EditUrl: 'https://a.example/edit' }
/**
 * Serves the chemical formula, the mathematical one and the one inside the activity. The MathML is
 * a single text, not nested records, so the package writer escapes its angle brackets instead of
 * making child elements of it. All three records point to the same Foreground object, so changing
 * it in one changes the others.
 */
const formula = {
  MathML: '<math xmlns="http://www.w3.org/1998/Math/MathML"><mi>x</mi></math>',
  Foreground: brush('#ff102030'),
}
/**
 * Both dictation cards take these fields, so they differ only in their outer key. Plain records
 * such as MaterialInfo become one element with a child for each field, while the lists hold
 * wrapped records: UnitsInfos contains a DictationUnit, whose WordsInfos contains a DictationWord
 * with its Word.
 */
const dictation = {
  MaterialInfo: { Grade: '三年级', Stage: '小学', Version: '上册' },
  SettingInfo: { ReadingEffect: 'mixed', ReadingFrequency: 2, ReadingInterval: 5, ReadingMode: 'order' },
  Title: '秋天',
  Count: 1,
  UnitsInfos: [{ DictationUnit: { Title: '秋天', UnitCode: 'u1', WordsInfos: [{ DictationWord: { Word: '落叶' } }] } }],
}

/** One element of each type that coursewares hold, in its stored form. */
export const storedElements: PartRecord[] = [
  {
    ActivityItem: {
      ...position(box),
      ResourceId: 'Material1',
      ResourceType: 'Material',
      Text: { RichText: richText('', {}) },
      Contents: [{ MathFormula: { ...position({ ...box, id: 'inner' }), ...formula } }],
    },
  },
  audioElement({ ...box, file: 'sound', name: '小星星.wav' }),
  { ChemicalFormula: { ...position(box), ...formula } },
  { ChineseDictationCard: { ...position(box), ...dictation } },
  { DictationCard: { ...position(box), ...dictation } },
  {
    EnglishWordCard: {
      ...position(box),
      Word: 'happy',
      // Open cards are higher while they are edited.
      IsCollapsed: 'True',
      PronounceSource: 'id://sound',
      Semantics: [{ SemanticInfo: { PartOfSpeech: 'adj.', Semantic: 'glad' } }],
    },
  },
  { Flash: { ...position(box), Source: 'id://picture' } },
  {
    GeometryElement: {
      ...position(box),
      Geometries: [{ Geometry: { Type: 'Line', Points: [{ Point: '0,0' }, { Point: '400,0' }], StrokeThickness: 3 } }],
    },
  },
  hanziCardElement('明月', box),
  { MathFormula: { ...position(box), ...formula } },
  {
    MathFunction: {
      ...position(box),
      FuncViewerSaveInfo: {
        FuncMeshSaveInfo: { BasicSize: '400,200' },
        FunctionCollection: [{ NormalFuncSaveInfo: { FunctionString: 'y=x', FunctionType: 'Normal', ID: 'f1' } }],
        VisualBounds: '-10,-5,20,10',
      },
      MathExpressionCollection: [{ MathExpression: { ID: 'f1', MathText: 'y=x' } }],
    },
  },
  { NoBookExperiment: { ...position(box), ...addresses, Title: '单摆', Thumb: 'https://a.example/p.png' } },
  { OnlineActivity: { ...position(box), ActivityId: 'a1', ActivityName: '水果', ActivityVersion: '1' } },
  { PhysicalGraph: { ...position(box), ...addresses, ImageUri: 'id://picture', Thumbnail: 'id://picture' } },
  pictureElement(
    { id: 'picture', size: [40, 20], bytes: new Uint8Array(), extension: '.png' },
    { ...box, name: 'a.png' },
  ),
  pinyinCardElement('床前明月光', box),
  poemPageElement({
    id: 'sample',
    title: '静夜思',
    author: '李白',
    dynasty: '唐',
    kind: 'shi',
    lines: [['床前明月光', '明亮的月光洒在床前']],
    introduction: '',
    authorIntroduction: '',
  }),
  { QuestionCard: { ...position(box), QuestionSource: 'id://picture', AnswerSource: 'id://picture', ImageScale: 0.5 } },
  ruledPaperElement('Good morning!', box),
  shapeElement('Rectangle', 'M0 0L400 0L400 200L0 200Z', { ...box, text: '四分之一', animations: [fadeIn('show', 1)] }),
  tableElement({
    ...box,
    columnWidths: [200, 200],
    rowHeight: 100,
    cells: [
      ['东西', '还剩'],
      ['披萨', '四分之三'],
    ],
  }),
  { TeachingDrawingBoardCard: { ...position(box), ...addresses, Title: '画板', ThumbUri: 'https://a.example/p.png' } },
  textElement('四分之三', box),
  mindMapElement({ ...box, text: '分数', right: [['意义', ['平均分']]], left: [['写法']] }),
  { Video: { ...(videoElement({ ...box, file: 'film', name: '四分之一.webm' }).Video as PartRecord), Duration: 10 } },
  { VocabularyPage: { ...position(box), Word: 'happy', Semantics: [{ Semantic: richText('glad', {}) }] } },
  { WebPresentationCard2: { ...position(box), Title: 'App', DisplayMode: 'Window', LayoutSize: '300,240' } },
]
