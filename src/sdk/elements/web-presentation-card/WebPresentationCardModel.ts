/*
 * Defines what a web presentation card stores and builds its model. The static fields of two
 * classes list the data, all of it marked as save info, and the data class names both of them for
 * its base. The model's constructor works out the size that the card is laid out for, lets the
 * base create the data, and then hands that same data to a controller, which tells which
 * application the card shows.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ModelInit } from '../../model/BaseModel'
import { CtrlElement } from '../../model/CtrlElement'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { Link } from '../../save-info/links/links'
import { WebElementData } from '../web-card/WebElementData'
import type {
  ElementSource,
  StoredSize,
  WebPresentationDisplayMode,
  WebPresentationZoomMode,
} from './webPresentationRecords'

const { saveInfo } = EFieldType

/** Many of the settings are for other programs that show the same card. */
class WebPresentationCardState {
  @fieldType(saveInfo) static title: string
  @fieldType(saveInfo) static isTitleVisible: boolean | undefined
  @fieldType(saveInfo) static details: string | undefined
  @fieldType(saveInfo) static isDetailsVisible: boolean | undefined
  @fieldType(saveInfo) static thumbnail: Link | undefined
  @fieldType(saveInfo) static isThumbnailVisible: boolean | undefined
  @fieldType(saveInfo) static buttonContent: string
  @fieldType(saveInfo) static offlineButtonContent: string | undefined
  @fieldType(saveInfo) static editingFrameSize: StoredSize | undefined
  @fieldType(saveInfo) static displayFrameSize: StoredSize | undefined
  @fieldType(saveInfo) static windowTitle: string | undefined
  @fieldType(saveInfo) static editingWindowIcon: Link | undefined
  @fieldType(saveInfo) static displayWindowIcon: Link | undefined
  /**
   * Undefined also when the stored text is no member of the enum.
   */
  @fieldType(saveInfo) static displayMode: WebPresentationDisplayMode | undefined
  /** The size that the card is laid out for. */
  @fieldType(saveInfo) static layoutSize: StoredSize | undefined
  @fieldType(saveInfo) static source: Link | undefined
  @fieldType(saveInfo) static sourceHash: string | undefined
  @fieldType(saveInfo) static sourceFileName: string | undefined
  @fieldType(saveInfo) static sourceType: string | undefined
  @fieldType(saveInfo) static webFramework: Link | undefined
  @fieldType(saveInfo) static webFrameworkHash: string | undefined
  /** Margins. */
  @fieldType(saveInfo) static closeButtonPosition: SaveRecord | undefined
}

class WebPresentationCardAttributes {
  @fieldType(saveInfo) static tag: string | undefined
  @fieldType(saveInfo) static editingUrl: string
  @fieldType(saveInfo) static elementSource: ElementSource | undefined
  @fieldType(saveInfo) static displayUrl: string
  /**
   * Can be present beside the id inside `elementSource`, which takes precedence.
   */
  @fieldType(saveInfo) static appResourceId: string | undefined
  @fieldType(saveInfo) static auth: boolean | undefined
  @fieldType(saveInfo) static zoomMode: WebPresentationZoomMode | undefined
}

/**
 * The type argument gives the field names to the compiler, and the two static properties give the
 * same classes to the running code, so a new field only has to be added to one of the classes.
 */
class WebPresentationCardData extends WebElementData<
  FieldsOf<typeof WebPresentationCardState> & FieldsOf<typeof WebPresentationCardAttributes>
> {
  static StateField: object = WebPresentationCardState
  static AttributeField: object = WebPresentationCardAttributes
}

class WebPresentationCardController extends CtrlElement<WebPresentationCardData> {
  getAppResourceId(): string | undefined {
    // With `||` an empty id in `elementSource` counts as none: `{ appResourceId: '' }` beside an
    // `appResourceId` of `x` gives `x`.
    return this.data.getIn('elementSource')?.appResourceId || this.data.get('appResourceId')
  }
}

export class WebPresentationCardModel extends ElementModel<WebPresentationCardData, WebPresentationCardController> {
  constructor({ id, initData }: ModelInit) {
    // A card that was stretched to 600 × 480 but has a layout size of 300 × 240 gets an original
    // size of 300 × 240. Without a layout size, its current size is taken.
    const { width, height } = initData.layoutSize ?? initData
    // `initData` is spread last, so an original size that the record already has wins over the one
    // derived here.
    super({
      id,
      initData: { originWidth: width, originHeight: height, ...initData },
      dataConstructor: WebPresentationCardData,
    })
    // Has to follow `super`, which creates the data that the model and its controller share.
    this.ctrlElement = new WebPresentationCardController({ slideId: initData.slideId, data: this.data })
  }
}
