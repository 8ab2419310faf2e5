/*
 * Ties the names of the element types to the descriptors that supply their model and renderer.
 * Types with a family of their own point to its component; the others go through `unsupported`,
 * which lends them the default model and renderer. These still count as elements, because the
 * default model extends `ElementModel`. A key and the `type` of its descriptor can differ: `Hanzi`
 * holds `HanziCard` and `Poetry` holds `ClassicalWorkElement`, so a stored type must not be used
 * as a key here. `satisfies` checks the entries but keeps the exact keys in the type, so a
 * misspelt name fails to compile.
 */
import { ActivityComponent } from '../../elements/activity/ActivityComponent'
import { ActivityItemComponent } from '../../elements/activity/item/ActivityItemComponent'
import { AudioComponent } from '../../elements/audio/AudioComponent'
import { KeyboardComponent } from '../../elements/keyboard/KeyboardComponent'
import { CropPictureComponent } from '../../elements/picture/crop/CropPictureComponent'
import { MattingComponent } from '../../elements/picture/matting/MattingComponent'
import { PictureComponent } from '../../elements/picture/PictureComponent'
import { RuledPaperComponent } from '../../elements/ruled-paper/RuledPaperComponent'
import {
  FreeShapeComponent,
  LineArrowEndComponent,
  LineComponent,
  PPTXLineComponent,
  PPTXShapeComponent,
  ShapeComponent,
} from '../../elements/shape/ShapeComponent'
import { SketchpadComponent } from '../../elements/sketchpad/SketchpadComponent'
import { TableComponent } from '../../elements/table/TableComponent'
import { TextComponent } from '../../elements/text/TextComponent'
import { VideoComponent } from '../../elements/video/VideoComponent'
import type { ComponentDescriptor } from './ComponentDescriptor'
import { Default } from './DefaultElement'

/** Keeps the elements of a type whose family isn't part of this build. */
function unsupported(type: string): ComponentDescriptor {
  // `type` has to follow the spread, or the `Default` from the copied descriptor would win. For
  // `PinyinCard` the result has that type together with `DefaultElementModel` and
  // `DefaultElementRenderer`. The copy is shallow: all such types share one model class and one
  // renderer, and `Default` itself is not changed.
  return { ...Default, type }
}

/**
 * Every element type under the name by which code refers to it. They are registered in this order, which decides
 * whose data operator is asked first when something is pasted.
 */
export const elementTypeRegistry = {
  Activity: ActivityComponent,
  ActivityItem: ActivityItemComponent,
  Audio: AudioComponent,
  ChemicalFormula: unsupported('ChemicalFormula'),
  ChineseDictationCard: unsupported('ChineseDictationCard'),
  CreateGeometry: unsupported('CreateGeometry'),
  CropPicture: CropPictureComponent,
  Default,
  DictationCard: unsupported('DictationCard'),
  EnglishWordCard: unsupported('EnglishWordCard'),
  Flash: unsupported('Flash'),
  FreeShape: FreeShapeComponent,
  GeometryElement: unsupported('GeometryElement'),
  Hanzi: unsupported('HanziCard'),
  Keyboard: KeyboardComponent,
  Line: LineComponent,
  LineArrow: LineArrowEndComponent,
  MathFormula: unsupported('MathFormula'),
  MathFunction: unsupported('MathFunction'),
  Matting: MattingComponent,
  NoBookExperiment: unsupported('NoBookExperiment'),
  OnlineActivity: unsupported('OnlineActivity'),
  PPTXLine: PPTXLineComponent,
  PPTXShape: PPTXShapeComponent,
  PhysicalGraph: unsupported('PhysicalGraph'),
  Picture: PictureComponent,
  Pinyin: unsupported('PinyinCard'),
  Poetry: unsupported('ClassicalWorkElement'),
  QuestionCard: unsupported('QuestionCard'),
  Remark: unsupported('Remark'),
  RuledPaper: RuledPaperComponent,
  Shape: ShapeComponent,
  Sketchpad: SketchpadComponent,
  Table: TableComponent,
  TeachingDrawingBoardCard: unsupported('TeachingDrawingBoardCard'),
  Text: TextComponent,
  Topic: unsupported('Topic'),
  Video: VideoComponent,
  VocabularyPage: unsupported('VocabularyPage'),
  WebPresentationCard2: unsupported('WebPresentationCard2'),
} satisfies Record<string, ComponentDescriptor>
