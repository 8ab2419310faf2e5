import type { SaveRecord } from '../kernel/base/SaveRecord'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../kernel/constants/slideSize'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import type { ParseOptions } from '../kernel/ids/ISaveInfoService'
import { uuid } from '../kernel/utils/uuid'
import type { ModelInit } from '../model/BaseModel'
import { ElementData } from '../model/ElementData'
import { ElementModel } from '../model/ElementModel'
import { EFieldType, fieldType } from '../model/fieldType'
import type { FieldsOf } from '../model/ModelData'
import { ElementSaveInfoParser } from '../save-info/elements/ElementSaveInfoParser'
import { nested, readFields, text, type FieldReaders } from '../save-info/FieldsParser'
import { UriParser } from '../save-info/links/UriParser'
import { formatColor } from '../save-info/storedColors'
import { RichTextSaveInfoParser } from '../save-info/text/RichTextSaveInfoParser'
import { keepUnread, type StoredNode } from '../save-info/unknownFields'
import { richTextSaveInfoCreator } from '../text-layer/richTextSaveInfoCreator'

/** Three plain element types that behave as the real ones do towards slides, selection and clipboard. */

/** Reads the fields beside those of all elements; what it doesn't know is kept. */
function sampleParser(type: string, fields: FieldReaders) {
  return class extends ElementSaveInfoParser {
    static saveName = type
    static parse(node: StoredNode, options: ParseOptions = {}) {
      const element = { ...this.parseBase(node, options), ...readFields(node, fields, options), _type: type }
      return keepUnread(node, element, options.parseService)
    }
  }
}

class ShapeState {
  @fieldType(EFieldType.saveInfo) static color = '#4ba2f9'
}
class ShapeAttributes {
  @fieldType(EFieldType.session) static ctrlRotate = true
}
class ShapeData extends ElementData<FieldsOf<typeof ShapeState>> {
  static StateField: object = ShapeState
  static AttributeField: object = ShapeAttributes
}
class ShapeModel extends ElementModel<ShapeData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: ShapeData })
  }
}

export const sampleShape: ComponentDescriptor = {
  type: 'Shape',
  model: ShapeModel,
  renderer: ({ model }: { model: ShapeModel }) => (
    <div style={{ width: '100%', height: model.data.get('height'), background: model.data.get('color') }} />
  ),
  pureRenderer: false,
  saveInfoParser: [sampleParser('Shape', { color: (stored) => formatColor(stored as string) ?? ShapeState.color })],
  creator: (fields = {}) => newElement('Shape', fields),
}

class TextState {
  @fieldType(EFieldType.saveInfo) static richText: SaveRecord
}
class TextData extends ElementData<FieldsOf<typeof TextState>> {
  static StateField: object = TextState
}
class TextModel extends ElementModel<TextData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: TextData })
  }
}

export const sampleText: ComponentDescriptor = {
  type: 'Text',
  model: TextModel,
  renderer: ({ model }: { model: TextModel }) => (
    <div style={{ whiteSpace: 'pre-wrap' }}>{model.data.getIn('richText')?.text}</div>
  ),
  pureRenderer: false,
  saveInfoParser: [sampleParser('Text', { richText: nested(RichTextSaveInfoParser) })],
  creator: ({ text = '', ...fields } = {}) => newText(text, fields),
  dataOperator: {
    async parseRichText(html) {
      const text = new DOMParser().parseFromString(html, 'text/html').body.textContent
      return text ? richTextSaveInfoCreator({ text }) : undefined
    },
    parsePlainText: async (text) => newText(text),
    transformCopyData({ isInnerText, ...record }) {
      if (!isInnerText) return record
      const width = 500
      return newElement('Text', { ...record, width, x: (SLIDE_WIDTH - width) / 2, y: SLIDE_HEIGHT / 2 })
    },
  },
}

class PictureState {
  @fieldType(EFieldType.saveInfo) static source: SaveRecord
  @fieldType(EFieldType.saveInfo) static pictureName: string
}
class PictureData extends ElementData<FieldsOf<typeof PictureState>> {
  static StateField: object = PictureState
}
class PictureModel extends ElementModel<PictureData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: PictureData })
  }
}

export const samplePicture: ComponentDescriptor = {
  type: 'Picture',
  model: PictureModel,
  renderer: ({ model }: { model: PictureModel }) => (
    <img src={model.data.getIn('source')?.url} alt="" style={{ width: '100%', height: model.data.get('height') }} />
  ),
  pureRenderer: false,
  saveInfoParser: [sampleParser('Picture', { source: nested(UriParser), pictureName: text })],
  creator: (fields = {}) => newElement('Picture', fields),
  dataOperator: {
    parseImageFile: newPicture,
    createPictureByFile: newPicture,
    transformCopyData: (record) => record,
  },
}

export const sampleElements = [sampleShape, sampleText, samplePicture]

function newElement(type: string, fields: SaveRecord): SaveRecord {
  return { x: 0, y: 0, width: 100, height: 100, ...fields, _type: type, id: uuid() }
}

function newText(text: string, fields: SaveRecord = {}): SaveRecord {
  return newElement('Text', { width: 500, richText: richTextSaveInfoCreator({ text }), ...fields })
}

async function newPicture(file: File): Promise<SaveRecord> {
  const { width, height } = await createImageBitmap(file)
  const source = { _type: 'BlobUri', url: URL.createObjectURL(file) }
  return newElement('Picture', { width, height, source, pictureName: file.name || `${Date.now()}.png` })
}
