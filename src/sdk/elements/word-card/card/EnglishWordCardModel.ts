/*
 * Declares the data of a word card and builds the model around it. Two classes of static fields
 * describe state and attributes with their defaults, and the data class hands both to the element
 * base. On construction the saved record first gets its rich texts, then the data is made from it,
 * and last the controller is created over that same data, so model and controller work on one
 * state.
 */
import type { ModelInit } from '../../../model/BaseModel'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import type { RichText } from '../../../text-layer/RichText'
import type {
  EnglishWordContentType,
  PhrasesInfo,
  PronounceSource,
  ResourcePattern,
  SemanticInfo,
  SentenceInfo,
  SynonymsInfo,
} from '../wordContent'
import { withRichTexts } from './cardTexts'
import { EnglishWordCardController } from './EnglishWordCardController'

const { saveInfo, session } = EFieldType

class EnglishWordCardState {
  /** Only the header is shown. */
  @fieldType(saveInfo) static isCollapsed = false
  /**
   * Has no default, so the value must come from the record that the card is made from.
   */
  @fieldType(saveInfo) static currentContentType: EnglishWordContentType
  @fieldType(saveInfo) static pronounceSource: PronounceSource | undefined
  @fieldType(session) static currTextEditorId = ''
  /**
   * This list and the next three may be missing from a record. The rich texts are then made as if
   * the list were empty.
   */
  @fieldType(saveInfo) static semantics: SemanticInfo[]
  @fieldType(saveInfo) static sentences: SentenceInfo[]
  @fieldType(saveInfo) static phrases: PhrasesInfo[]
  @fieldType(saveInfo) static synonym: SynonymsInfo[]
  /** How much larger than it is laid out the card is drawn. */
  @fieldType(saveInfo) static scaleRatio = 1
  @fieldType(session) static isEditing = false
  /** The four lists above as texts with their looks, one for each item. */
  @fieldType(session) static semanticRichText: RichText[]
  @fieldType(session) static phraseRichText: RichText[]
  @fieldType(session) static sentenceRichText: RichText[]
  @fieldType(session) static synonymRichText: RichText[]
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static ctrlRatioLocked = true
  /** The size, before scaling, that a collapsed card has when it opens again. */
  @fieldType(session) static tempWidth = 0
  @fieldType(session) static tempHeight = 0
}

class EnglishWordCardAttributes {
  @fieldType(saveInfo) static word: string
  /** The phonetic transcription. */
  @fieldType(saveInfo) static soundmark: string
  @fieldType(saveInfo) static pronounceFileName: string
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
  @fieldType(saveInfo) static resourcePattern: ResourcePattern
}

export class EnglishWordCardData extends ElementData<
  FieldsOf<typeof EnglishWordCardState> & FieldsOf<typeof EnglishWordCardAttributes>
> {
  static StateField: object = EnglishWordCardState
  static AttributeField: object = EnglishWordCardAttributes
}

export class EnglishWordCardModel extends ElementModel<EnglishWordCardData, EnglishWordCardController> {
  constructor({ initData, id }: ModelInit) {
    // The rich texts are session fields derived from the plain lists, so they are added before the
    // data is built. Any that the record already holds are replaced.
    super({ id, initData: withRichTexts(initData), dataConstructor: EnglishWordCardData })
    // Needs `this.data`, which exists only after the base constructor has run.
    this.ctrlElement = new EnglishWordCardController({ slideId: initData.slideId, data: this.data })
  }
}
