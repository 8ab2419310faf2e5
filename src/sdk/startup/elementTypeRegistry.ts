import { Default } from '../core/registry/DefaultElement'
import { ActivityComponent } from '../elements/activity/ActivityComponent'
import { ActivityItemComponent } from '../elements/activity/item/ActivityItemComponent'
import { AudioComponent } from '../elements/audio/AudioComponent'
import { ChemicalFormulaComponent } from '../elements/chemical-formula/ChemicalFormulaComponent'
import { ChineseDictationCardComponent, DictationCardComponent } from '../elements/dictation/DictationComponent'
import { FlashComponent } from '../elements/flash/FlashComponent'
import { CreateGeometryComponent } from '../elements/geometry/drawing/CreateGeometryComponent'
import { GeometryComponent } from '../elements/geometry/GeometryComponent'
import { HanziCardComponent } from '../elements/hanzi-card/HanziCardComponent'
import { KeyboardComponent } from '../elements/keyboard/KeyboardComponent'
import { MathFormulaComponent } from '../elements/math-formula/MathFormulaComponent'
import { MathFunctionComponent } from '../elements/math-function/MathFunctionComponent'
import { NoBookExperimentComponent } from '../elements/no-book-experiment/NoBookExperimentComponent'
import { OnlineActivityComponent } from '../elements/online-activity/OnlineActivityComponent'
import { PhysicalGraphComponent } from '../elements/physical-graph/PhysicalGraphComponent'
import { CropPictureComponent } from '../elements/picture/crop/CropPictureComponent'
import { MattingComponent } from '../elements/picture/matting/MattingComponent'
import { PictureComponent } from '../elements/picture/PictureComponent'
import { PinyinCardComponent } from '../elements/pinyin-card/PinyinCardComponent'
import { PoetryComponent } from '../elements/poetry/PoetryComponent'
import { QuestionCardComponent } from '../elements/question-card/QuestionCardComponent'
import { RemarkComponent } from '../elements/remark/RemarkComponent'
import { RuledPaperComponent } from '../elements/ruled-paper/RuledPaperComponent'
import {
  FreeShapeComponent,
  LineArrowEndComponent,
  LineComponent,
  PPTXLineComponent,
  PPTXShapeComponent,
  ShapeComponent,
} from '../elements/shape/ShapeComponent'
import { SketchpadComponent } from '../elements/sketchpad/SketchpadComponent'
import { TableComponent } from '../elements/table/TableComponent'
import { TeachingDrawingBoardCardComponent } from '../elements/teaching-drawing-board/TeachingDrawingBoardCardComponent'
import { TextComponent } from '../elements/text/TextComponent'
import { TopicComponent } from '../elements/topic/TopicComponent'
import { VideoComponent } from '../elements/video/VideoComponent'
import { VocabularyPageComponent } from '../elements/vocabulary/VocabularyPageComponent'
import { WebPresentationCardComponent } from '../elements/web-presentation-card/WebPresentationCardComponent'
import { EnglishWordCardComponent } from '../elements/word-card/card/EnglishWordCardComponent'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'

/**
 * Every element type under the name by which code refers to it. They are registered in this order, which decides
 * whose data operator is asked first when something is pasted.
 */
export const elementTypeRegistry = {
  Activity: ActivityComponent,
  ActivityItem: ActivityItemComponent,
  Audio: AudioComponent,
  ChemicalFormula: ChemicalFormulaComponent,
  ChineseDictationCard: ChineseDictationCardComponent,
  CreateGeometry: CreateGeometryComponent,
  CropPicture: CropPictureComponent,
  Default,
  DictationCard: DictationCardComponent,
  EnglishWordCard: EnglishWordCardComponent,
  Flash: FlashComponent,
  FreeShape: FreeShapeComponent,
  GeometryElement: GeometryComponent,
  Hanzi: HanziCardComponent,
  Keyboard: KeyboardComponent,
  Line: LineComponent,
  LineArrow: LineArrowEndComponent,
  MathFormula: MathFormulaComponent,
  MathFunction: MathFunctionComponent,
  Matting: MattingComponent,
  NoBookExperiment: NoBookExperimentComponent,
  OnlineActivity: OnlineActivityComponent,
  PPTXLine: PPTXLineComponent,
  PPTXShape: PPTXShapeComponent,
  PhysicalGraph: PhysicalGraphComponent,
  Picture: PictureComponent,
  Pinyin: PinyinCardComponent,
  Poetry: PoetryComponent,
  QuestionCard: QuestionCardComponent,
  Remark: RemarkComponent,
  RuledPaper: RuledPaperComponent,
  Shape: ShapeComponent,
  Sketchpad: SketchpadComponent,
  Table: TableComponent,
  TeachingDrawingBoardCard: TeachingDrawingBoardCardComponent,
  Text: TextComponent,
  Topic: TopicComponent,
  Video: VideoComponent,
  VocabularyPage: VocabularyPageComponent,
  WebPresentationCard2: WebPresentationCardComponent,
} satisfies Record<string, ComponentDescriptor>
