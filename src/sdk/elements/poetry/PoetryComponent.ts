import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { ClassicalWorkElementModel } from './page/PoemPageModel'
import { ClassicalWorkElementRenderer } from './page/view/ClassicalWorkElementRenderer'
import { classicalWorkElementLocale } from './poetryLocale'
import { PoetryPropertyPanel } from './PoetryPropertyPanel'
import { classicalWorkElementStageTool } from './poetryStageTool'
import { classicalWorkElementCreator } from './records/classicalWorkElementCreator'
import { ClassicalWorkElementSaveInfoParser } from './records/poemParsers'

/** A slide about a classical work. */
export const PoetryComponent: ComponentDescriptor = {
  type: 'ClassicalWorkElement',
  model: ClassicalWorkElementModel,
  renderer: ClassicalWorkElementRenderer,
  pureRenderer: ClassicalWorkElementRenderer,
  creator: classicalWorkElementCreator,
  locale: classicalWorkElementLocale,
  saveInfoParser: ClassicalWorkElementSaveInfoParser,
  stageTool: classicalWorkElementStageTool,
  propertyPanel: PoetryPropertyPanel,
}
