import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import { TextElementController } from '../../../text-layer/TextElementController'
import type { ShapeData } from './ShapeData'

/** What shapes let others do with the text inside them. */
export class ShapeTextController<Data extends ShapeData = ShapeData> extends TextElementController<Data> {
  getInlineText(): RichText | undefined {
    return this.data.get('inlineText')
  }

  setInlineText(richText: RichText | undefined) {
    this.data.set('inlineText', richText)
  }

  /** Elements may have several texts; a shape has one. */
  getCurrentRichText(): (RichText | undefined)[] {
    return [this.getInlineText()]
  }

  setRichText([richText]: RichText[]) {
    this.setInlineText(richText)
  }

  /** What a shape without a text begins with: white letters in its middle. */
  createInlineText(): RichText {
    return richTextSaveInfoCreator({
      text: '',
      fontSize: 22,
      foreground: 'rgba(255,255,255,1)',
      align: 2,
      verticalTextAlignment: 1,
      sizeToContent: SizeToContentForText.Height,
    })
  }
}
