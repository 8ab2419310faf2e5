/*
 * Declares the fields of a word's page and joins its data to its controller. Fields marked
 * `saveInfo` carry the content, such as the word and its texts, while those marked `session` hold
 * passing state and what the stage may do with the page. `VocabularyPageData` takes both sets
 * through its static properties, and the model hands the one data object to the controller, so
 * both work on the same state.
 */
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { EnglishWordContentType, PronounceSource, ResourcePattern } from '../word-card/wordContent'
import type { PageSentenceInfo, PageSynonymInfo, PageText } from '../word-card/content/pageTexts'
import { VocabularyPageController } from './VocabularyPageController'

const { saveInfo, session } = EFieldType

class VocabularyPageState {
  @fieldType(saveInfo) static englishWordContentType: EnglishWordContentType
  /**
   * The controller derives `isCanInteractive` from this and offers the text menu only while it is
   * true.
   */
  @fieldType(session) static isEditing = false
  @fieldType(session) static currTextEditorId = ''
  /** Place of the slide's background in the list of those for such pages. */
  @fieldType(saveInfo) static backgroundIndex = -1
  @fieldType(saveInfo) static pronounceSource: PronounceSource | undefined
  /**
   * A list like the others, though the parser reads at most one definition into it and `setWord`
   * stores exactly one.
   */
  @fieldType(saveInfo) static semantics: PageText<'Semantic'>[]
  /**
   * This list and the next two have no default, so the controller reads them with an empty list as
   * fallback.
   */
  @fieldType(saveInfo) static sentences: PageSentenceInfo[]
  @fieldType(saveInfo) static phrases: PageText<'Phrase'>[]
  @fieldType(saveInfo) static synonym: PageSynonymInfo[]
  @fieldType(session) static ctrlRotate = false
  /**
   * The controller leaves this one out of the editable properties.
   */
  @fieldType(session) static ctrlRatioLocked = true
  @fieldType(saveInfo) static isLocked = true
  @fieldType(session) static ctrlBorder = false
}

class VocabularyPageAttributes {
  @fieldType(saveInfo) static word: string
  /** The phonetic transcription. */
  @fieldType(saveInfo) static pronounce: string
  @fieldType(saveInfo) static pronounceFileName: string
  @fieldType(saveInfo) static resourcePattern: ResourcePattern
  /** The page comes and goes with its slide. */
  @fieldType(session) static ctrlCopy = false
  @fieldType(session) static ctrlCut = false
  @fieldType(session) static ctrlCanClone = false
  @fieldType(session) static ctrlDelete = false
  @fieldType(session) static ctrlToTop = false
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
  @fieldType(session) static isPageLevelElement = true
  /** Only while a text is being edited. */
  @fieldType(session) static isCanInteractive = false
  @fieldType(session) static ctrlPinch = false
}

export class VocabularyPageData extends ElementData<
  FieldsOf<typeof VocabularyPageState> & FieldsOf<typeof VocabularyPageAttributes>
> {
  static StateField: object = VocabularyPageState
  static AttributeField: object = VocabularyPageAttributes
}

/** A whole slide about one word. */
export class VocabularyPageModel extends ElementModel<VocabularyPageData, VocabularyPageController> {
  constructor({ initData, id }: ModelInit) {
    // Has to come first, because it creates the `data` that the controller below is built on.
    super({ id, initData, dataConstructor: VocabularyPageData })
    this.ctrlElement = new VocabularyPageController({ slideId: initData.slideId, data: this.data })
  }
}
