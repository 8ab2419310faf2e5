import type { NewText } from '../../elements/text/textCreator'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { IDrawLayerService } from '../../kernel/ids/IDrawLayerService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { fontCatalog, type CatalogFont } from '../../text-layer/fonts/fontCatalog'
import { fontCheck } from '../../text-layer/fonts/fontCheck'
import type { RichText } from '../../text-layer/RichText'
import type { TextElementController } from '../../text-layer/TextElementController'
import { findElement } from '../findElement'
import { addElement } from './addElement'

export const IEditElementText: ServiceId<V2EditElementTextAdapter> = Symbol('IEditElementText')

/** Elements have those operations that their type allows. */
type TextController = TextElementController & {
  getCurrentRichText?(): (RichText | undefined)[]
  setRichText(texts: RichText[]): void
}

/** What a host asks to be done to an element, which it names by the id of its model. */
type Request<Fields = object> = { id: string } & Fields
type ArgumentOf<Name extends 'addShadow' | 'addReflection' | 'modifyShadow'> = Parameters<TextController[Name]>[0]

/** Text boxes, and the texts of other elements. */
@injectable()
export class V2EditElementTextAdapter {
  add(options: NewText) {
    return addElement('Text', options)
  }

  /** Masks all of them, or unmasks them when none can take a mask. */
  editTextMask(elements: Request[]) {
    const entries = found(elements)
    const canAdd = entries.some(([controller]) => controller.canAddMask())
    changeEach(entries, (controller) => (canAdd ? controller.addMask() : controller.removeMask()))
  }

  /** Lets the user draw a rectangle, which is only reported. A click draws one as wide as the host says. */
  addDrawLayer(onDrawn?: (x: number, y: number, width: number, height: number) => void, defaultWidth?: number) {
    orvuDepsContainer.get(IDrawLayerService).newDrawLayer({
      rectStroke: '#00aaff',
      rectStrokeWidth: 2,
      minWidth: 0,
      minHeight: 0,
      defaultWidth,
      endType: ['MouseUp', 'RightClick'],
      onDrawingFinish: ({ x, y, width, height }) => onDrawn?.(x, y, width, height),
    })
  }

  /** Whether this machine can draw each font, by the names that users know. All known fonts without a list. */
  async getSupportFont(fonts: CatalogFont[] = []): Promise<Record<string, boolean>[]> {
    const answers: Record<string, boolean>[] = []
    for (const font of fonts.length > 0 ? fonts : fontCatalog.getAllFontFamilies()) {
      const [name, family] = typeof font === 'string' ? [font, font] : font
      answers.push({ [name]: await fontCheck.isSupportFont(family) })
    }
    return answers
  }

  /** From the names that users know to those of the font families. */
  getFontFamilyAliasList(): Record<string, string> {
    return Object.fromEntries(fontCatalog.getAllFontFamilies().filter((font) => typeof font !== 'string'))
  }

  addShadow(elements: Request<{ shadowType: ArgumentOf<'addShadow'> }>[]) {
    changeEach(found(elements), (controller, { shadowType }) => controller.addShadow(shadowType))
  }

  addReflection(elements: Request<{ reflectionType: ArgumentOf<'addReflection'> }>[]) {
    changeEach(found(elements), (controller, { reflectionType }) => controller.addReflection(reflectionType))
  }

  modifyShadow(elements: Request<{ effectArgs: ArgumentOf<'modifyShadow'> }>[]) {
    changeEach(found(elements), (controller, { effectArgs }) => controller.modifyShadow(effectArgs))
  }

  /** Nothing in the place of an element without texts. */
  getCurrentRichText(elements: Request[]) {
    return found(elements).map(([controller]) => controller.getCurrentRichText?.())
  }

  /** Hosts record the step themselves. */
  setRichText(elements: Request<{ richText: RichText[] }>[]) {
    for (const [controller, { richText }] of found(elements)) controller.setRichText(richText)
  }

  canEditText(elements: Request[]): boolean[] {
    return found(elements).map(([controller]) => controller.canEditText())
  }
}

/** The elements that there are, each with what is asked of it. */
function found<Element extends Request>(elements: Element[]): [TextController, Element][] {
  const logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.TEXT)
  return elements.flatMap((element) => {
    const controller = findElement(element.id, logger)?.ctrlElement as TextController | undefined
    return controller ? [[controller, element]] : []
  })
}

/** One undo step. */
function changeEach<Element>(
  entries: [TextController, Element][],
  change: (controller: TextController, element: Element) => void,
) {
  serviceAccessor.historyService.doWithRecordAction(() => entries.forEach((entry) => change(...entry)))
}
