import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IEditElementCommon, type V2EditElementCommonAdapter } from './V2EditElementCommonAdapter'
import { IEditElementPicture, type V2EditElementPictureAdapter } from './V2EditElementPictureAdapter'
import { IEditGroup, type V2EditGroupAdapter } from './V2EditGroupAdapter'
import { IEditMenu, type V2EditMenuAdapter } from './V2EditMenuAdapter'
import { IEditDictation, type V2EditDictationAdapter } from './elements/V2EditDictationAdapter'
import {
  IEditElementChemicalFormula,
  type V2EditElementChemicalFormulaAdapter,
} from './elements/V2EditElementChemicalFormulaAdapter'
import {
  IEditElementDrawingBoard,
  type V2EditElementDrawingBoardAdapter,
} from './elements/V2EditElementDrawingBoardAdapter'
import { IEditElementGeometry, type V2EditElementGeometryAdapter } from './elements/V2EditElementGeometryAdapter'
import { IEditElementHanzi, type V2EditElementHanziAdapter } from './elements/V2EditElementHanziAdapter'
import {
  IEditElementMathFormula,
  type V2EditElementMathFormulaAdapter,
} from './elements/V2EditElementMathFormulaAdapter'
import {
  IEditElementMathFunction,
  type V2EditElementMathFunctionAdapter,
} from './elements/V2EditElementMathFunctionAdapter'
import { IEditElementPinyin, type V2EditElementPinyinAdapter } from './elements/V2EditElementPinyinAdapter'
import { IEditElementPoetry, type V2EditElementPoetryAdapter } from './elements/V2EditElementPoetryAdapter'
import { IEditElementRuledPaper, type V2EditElementRuledPaperAdapter } from './elements/V2EditElementRuledPaperAdapter'
import { IEditElementShape, type V2EditElementShapeAdapter } from './elements/V2EditElementShapeAdapter'
import { IEditElementTable, type V2EditElementTableAdapter } from './elements/V2EditElementTableAdapter'
import { IEditElementText, type V2EditElementTextAdapter } from './elements/V2EditElementTextAdapter'
import { IEditElementTopic, type V2EditElementTopicAdapter } from './elements/V2EditElementTopicAdapter'
import { IEditElementVideo, type V2EditElementVideoAdapter } from './elements/V2EditElementVideoAdapter'
import { IEditEnglishWordCard, type V2EditEnglishWordCardAdapter } from './elements/V2EditEnglishWordCardAdapter'
import { IEditMedia, type V2EditMediaAdapter } from './elements/V2EditMediaAdapter'
import { IEditNoBookExperiment, type V2EditNoBookExperimentAdapter } from './elements/V2EditNoBookExperimentAdapter'
import { IEditOnlineActivity, type V2EditOnlineActivityAdapter } from './elements/V2EditOnlineActivityAdapter'
import { IEditPhysicalGraph, type V2EditPhysicalGraphAdapter } from './elements/V2EditPhysicalGraphAdapter'
import { IEditQuestionBank, type V2EditQuestionBankAdapter } from './elements/V2EditQuestionBankAdapter'

export const IEditElement: ServiceId<V2EditElementAdapter> = Symbol('IEditElement')

/** What hosts can do to elements, by the names of the facades. A new facade is a line here and one in the module. */
@injectable()
export class V2EditElementAdapter {
  constructor(
    @inject(IEditElementCommon) readonly common: V2EditElementCommonAdapter,
    @inject(IEditElementPicture) readonly Picture: V2EditElementPictureAdapter,
    @inject(IEditMenu) readonly Menu: V2EditMenuAdapter,
    @inject(IEditGroup) readonly Group: V2EditGroupAdapter,
    @inject(IEditElementText) readonly Text: V2EditElementTextAdapter,
    @inject(IEditElementTopic) readonly Topic: V2EditElementTopicAdapter,
    @inject(IEditElementMathFunction) readonly MathFunction: V2EditElementMathFunctionAdapter,
    @inject(IEditElementShape) readonly Shape: V2EditElementShapeAdapter,
    @inject(IEditElementPinyin) readonly Pinyin: V2EditElementPinyinAdapter,
    @inject(IEditElementTable) readonly Table: V2EditElementTableAdapter,
    @inject(IEditElementHanzi) readonly Hanzi: V2EditElementHanziAdapter,
    @inject(IEditElementRuledPaper) readonly RuledPaper: V2EditElementRuledPaperAdapter,
    @inject(IEditEnglishWordCard) readonly EnglishWordCard: V2EditEnglishWordCardAdapter,
    @inject(IEditElementGeometry) readonly Geometry: V2EditElementGeometryAdapter,
    @inject(IEditElementMathFormula) readonly MathFormula: V2EditElementMathFormulaAdapter,
    @inject(IEditElementChemicalFormula) readonly ChemicalFormula: V2EditElementChemicalFormulaAdapter,
    @inject(IEditOnlineActivity) readonly OnlineActivity: V2EditOnlineActivityAdapter,
    @inject(IEditMedia) readonly EditMedia: V2EditMediaAdapter,
    @inject(IEditElementPoetry) readonly Poetry: V2EditElementPoetryAdapter,
    @inject(IEditNoBookExperiment) readonly Experiment: V2EditNoBookExperimentAdapter,
    @inject(IEditElementVideo) readonly Video: V2EditElementVideoAdapter,
    @inject(IEditElementDrawingBoard) readonly DrawingBoard: V2EditElementDrawingBoardAdapter,
    @inject(IEditDictation) readonly Dictation: V2EditDictationAdapter,
    @inject(IEditQuestionBank) readonly QuestionBank: V2EditQuestionBankAdapter,
    @inject(IEditPhysicalGraph) readonly PhysicalGraph: V2EditPhysicalGraphAdapter,
  ) {}
}
