/*
 * Registers the adapters that make up the older host interface, from the root down to the single
 * kinds of element. Loading the module only records which class answers to which identifier;
 * instances are made when something asks for them. A host requests the root, which passes through
 * withPaths on its way out, and reaches the editing and playing members from there. Apart from one
 * shared manager, the bindings name no scope, which is what keeps the members of one root separate
 * from those of another.
 */
import { ContainerModule } from '../kernel/di/container'
import { AnimationCollectionManager } from './animation/AnimationCollectionManager'
import { EditAnimation, IEditAnimation } from './animation/EditAnimation'
import { IEditDictation, V2EditDictationAdapter } from './elements/V2EditDictationAdapter'
import {
  IEditElementChemicalFormula,
  V2EditElementChemicalFormulaAdapter,
} from './elements/V2EditElementChemicalFormulaAdapter'
import { IEditElementDrawingBoard, V2EditElementDrawingBoardAdapter } from './elements/V2EditElementDrawingBoardAdapter'
import { IEditElementGeometry, V2EditElementGeometryAdapter } from './elements/V2EditElementGeometryAdapter'
import { IEditElementHanzi, V2EditElementHanziAdapter } from './elements/V2EditElementHanziAdapter'
import { IEditElementMathFormula, V2EditElementMathFormulaAdapter } from './elements/V2EditElementMathFormulaAdapter'
import { IEditElementMathFunction, V2EditElementMathFunctionAdapter } from './elements/V2EditElementMathFunctionAdapter'
import { IEditElementPinyin, V2EditElementPinyinAdapter } from './elements/V2EditElementPinyinAdapter'
import { IEditElementPoetry, V2EditElementPoetryAdapter } from './elements/V2EditElementPoetryAdapter'
import { IEditElementRuledPaper, V2EditElementRuledPaperAdapter } from './elements/V2EditElementRuledPaperAdapter'
import { IEditElementShape, V2EditElementShapeAdapter } from './elements/V2EditElementShapeAdapter'
import { IEditElementTable, V2EditElementTableAdapter } from './elements/V2EditElementTableAdapter'
import { IEditElementText, V2EditElementTextAdapter } from './elements/V2EditElementTextAdapter'
import { IEditElementTopic, V2EditElementTopicAdapter } from './elements/V2EditElementTopicAdapter'
import { IEditElementVideo, V2EditElementVideoAdapter } from './elements/V2EditElementVideoAdapter'
import { IEditEnglishWordCard, V2EditEnglishWordCardAdapter } from './elements/V2EditEnglishWordCardAdapter'
import { IEditMedia, V2EditMediaAdapter } from './elements/V2EditMediaAdapter'
import { IEditNoBookExperiment, V2EditNoBookExperimentAdapter } from './elements/V2EditNoBookExperimentAdapter'
import { IEditOnlineActivity, V2EditOnlineActivityAdapter } from './elements/V2EditOnlineActivityAdapter'
import { IEditPhysicalGraph, V2EditPhysicalGraphAdapter } from './elements/V2EditPhysicalGraphAdapter'
import { IEditQuestionBank, V2EditQuestionBankAdapter } from './elements/V2EditQuestionBankAdapter'
import { IOrvuV2SDK, OrvuV2SdkAdapter, withPaths } from './OrvuV2SdkAdapter'
import { IAnimation, V2AnimationAdapter } from './V2AnimationAdapter'
import { IEditElement, V2EditElementAdapter } from './V2EditElementAdapter'
import { IEditElementCommon, V2EditElementCommonAdapter } from './V2EditElementCommonAdapter'
import { IEditElementPicture, V2EditElementPictureAdapter } from './V2EditElementPictureAdapter'
import { IEditGroup, V2EditGroupAdapter } from './V2EditGroupAdapter'
import { IEditMenu, V2EditMenuAdapter } from './V2EditMenuAdapter'
import { IOrvuV2Editor, V2EditorAdapter } from './V2EditorAdapter'
import { IEditSlide, V2EditSlideAdapter } from './V2EditSlideAdapter'
import { IEditStage, V2EditStageAdapter } from './V2EditStageAdapter'
import { IEditThumbnailAdaptor, V2EditThumbnailAdapter } from './V2EditThumbnailAdapter'
import { IElementCommon, IPlayElement, V2ElementCommonAdapter, V2PlayElementAdapter } from './V2ElementCommonAdapter'
import { IPlaySlide, V2PlaySlideAdapter } from './V2PlaySlideAdapter'
import { IStage, V2StageAdapter } from './V2StageAdapter'

/** The older interface. Each host that asks for it gets a root of its own, with members of its own. */
export const v2SdkContainerModule = new ContainerModule(({ bind }) => {
  // The activation runs once the root has been constructed, and what it returns is what the host
  // receives. Without it, a host could not look up a member by a joined path such as
  // 'editor.element.Topic'.
  bind(IOrvuV2SDK)
    .to(OrvuV2SdkAdapter)
    .onActivation((_context, root) => withPaths(root))

  // The editing side, which hosts reach under editor. Each line pairs an identifier with its
  // class, and each identifier is bound once in this module, so a request finds one candidate
  // here. The order of the lines has no effect, since nothing is created yet.
  bind(IOrvuV2Editor).to(V2EditorAdapter)
  bind(IEditStage).to(V2EditStageAdapter)
  bind(IEditThumbnailAdaptor).to(V2EditThumbnailAdapter)
  bind(IEditSlide).to(V2EditSlideAdapter)
  bind(IEditAnimation).to(EditAnimation)
  // The one binding here with a scope of its own. The class is its own identifier, and all who ask
  // share one instance, so what it holds is common to every root and outlives a single one. In the
  // default scope, each user would get a separate collection.
  bind(AnimationCollectionManager).toSelf().inSingletonScope()
  bind(IEditElement).to(V2EditElementAdapter)

  // The members for single kinds of element, together with those that work on any selection, such
  // as the menu and the group. A new kind needs its identifier bound here, or the container cannot
  // resolve whatever asks for it.
  bind(IEditElementCommon).to(V2EditElementCommonAdapter)
  bind(IEditElementPicture).to(V2EditElementPictureAdapter)
  bind(IEditMenu).to(V2EditMenuAdapter)
  bind(IEditGroup).to(V2EditGroupAdapter)
  bind(IEditElementText).to(V2EditElementTextAdapter)
  bind(IEditElementTopic).to(V2EditElementTopicAdapter)
  bind(IEditElementMathFunction).to(V2EditElementMathFunctionAdapter)
  bind(IEditElementShape).to(V2EditElementShapeAdapter)
  bind(IEditElementPinyin).to(V2EditElementPinyinAdapter)
  bind(IEditElementTable).to(V2EditElementTableAdapter)
  bind(IEditElementHanzi).to(V2EditElementHanziAdapter)
  bind(IEditElementRuledPaper).to(V2EditElementRuledPaperAdapter)
  bind(IEditEnglishWordCard).to(V2EditEnglishWordCardAdapter)
  bind(IEditElementGeometry).to(V2EditElementGeometryAdapter)
  bind(IEditElementMathFormula).to(V2EditElementMathFormulaAdapter)
  bind(IEditElementChemicalFormula).to(V2EditElementChemicalFormulaAdapter)
  bind(IEditOnlineActivity).to(V2EditOnlineActivityAdapter)
  bind(IEditMedia).to(V2EditMediaAdapter)
  bind(IEditElementPoetry).to(V2EditElementPoetryAdapter)
  bind(IEditNoBookExperiment).to(V2EditNoBookExperimentAdapter)
  bind(IEditElementVideo).to(V2EditElementVideoAdapter)
  bind(IEditElementDrawingBoard).to(V2EditElementDrawingBoardAdapter)
  bind(IEditDictation).to(V2EditDictationAdapter)
  bind(IEditQuestionBank).to(V2EditQuestionBankAdapter)
  bind(IEditPhysicalGraph).to(V2EditPhysicalGraphAdapter)

  // The members outside of editor. IStage and IEditStage are separate identifiers with separate
  // classes: a host calls host.stage to reorder slides, but host.editor.stage to delete them.
  bind(IStage).to(V2StageAdapter)
  bind(IPlaySlide).to(V2PlaySlideAdapter)
  bind(IAnimation).to(V2AnimationAdapter)
  bind(IPlayElement).to(V2PlayElementAdapter)
  // Not to be confused with IEditElementCommon above: this one answers to host.element.common, the
  // other to host.editor.element.common.
  bind(IElementCommon).to(V2ElementCommonAdapter)
})
