/*
 * Declares the data of a poem page and ties it to its controller. Two classes of static members
 * list the fields, with their defaults and whether they are marked `saveInfo` or `session`;
 * `PoemPageData` takes both its types and its field tables from them. The model creates that data
 * and gives the same object to the controller, through which the views change it.
 */
import type { ModelInit } from '../../../model/BaseModel'
import type { ColorBrush } from '../../../model/brushes'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import type { ClassicalWorksState, PoemKind, PoemLine } from '../records/PoemRecord'
import { ClassicalWorkElementController } from './ClassicalWorkElementController'
import type { PoemTextPlace } from './poemTextPlace'

const { saveInfo, session } = EFieldType

class PoemPageState {
  @fieldType(saveInfo) static isTitleIntroductionShow = false
  @fieldType(saveInfo) static isAnthorIntroductionShow = false
  @fieldType(saveInfo) static worksIntroduction: string
  @fieldType(saveInfo) static authorIntroduction: string
  /**
   * Has no default; `PoetryEditController` takes the view of the original text while it is unset.
   */
  @fieldType(saveInfo) static classicalWorksState: ClassicalWorksState
  /**
   * The four lists run in parallel, so a line is added or removed at the same index in all of
   * them. Adding behind index 1 puts an empty line at index 2 of each.
   */
  @fieldType(saveInfo) static editors: PoemLine[]
  @fieldType(saveInfo) static translationOriginalEditors: PoemLine[]
  @fieldType(saveInfo) static translationExpandEditors: PoemLine[]
  @fieldType(saveInfo) static translationPackUpEditors: PoemLine[]
  @fieldType(saveInfo) static isLocked = true
  @fieldType(session) static ctrlBorder = false
  /** Whether the words of the page can be changed. Otherwise they can only be marked and explained. */
  @fieldType(session) static isEditing = false
  /** The text that has the caret or the selection. */
  @fieldType(session) static currEditor: PoemTextPlace | undefined
  @fieldType(saveInfo) static themeBrush: ColorBrush | undefined
  @fieldType(saveInfo) static keyPointBrush: ColorBrush | undefined
  @fieldType(saveInfo) static backgroundId: string
}

class PoemPageAttributes {
  @fieldType(saveInfo) static title: string
  @fieldType(saveInfo) static author: string
  @fieldType(saveInfo) static wiki: string
  @fieldType(saveInfo) static authorWiki: string
  @fieldType(saveInfo) static content: string
  @fieldType(saveInfo) static translation: string
  @fieldType(saveInfo) static kind: PoemKind | ''
  @fieldType(saveInfo) static dynasty: string
  @fieldType(saveInfo) static workId: string | undefined
  /**
   * Its presence makes the upload dialog treat the poem as an own one. An upload over that poem
   * replaces it with the returned uid, for example 'first' with 'second', so that the next upload
   * overrides the newest version.
   */
  @fieldType(saveInfo) static componentId: string | undefined
  @fieldType(saveInfo) static componentName: string | undefined
  @fieldType(session) static ctrlPinch = false
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static isCanInteractive = false
  @fieldType(session) static isPageLevelElement = true
  @fieldType(session) static _isBackgroundAlone = true
  @fieldType(session) static _isSpecialElement = true
}

export class PoemPageData extends ElementData<FieldsOf<typeof PoemPageState> & FieldsOf<typeof PoemPageAttributes>> {
  static StateField: object = PoemPageState
  static AttributeField: object = PoemPageAttributes
}

/** A whole slide about one classical work. */
export class ClassicalWorkElementModel extends ElementModel<PoemPageData, ClassicalWorkElementController> {
  constructor({ initData, id }: ModelInit) {
    super({ id, initData, dataConstructor: PoemPageData })
    // Has to follow `super`, which provides `this.data`. The controller's field initialisers build
    // the helpers for texts, marks and editing on this very object.
    this.ctrlElement = new ClassicalWorkElementController({ slideId: initData.slideId, data: this.data })
  }
}
