import { createPoetrySlide, createRecitation, insertPoetryPage } from '../../elements/poetry/insert/insertPoetryPage'
import { openPoetryInsertDialog, type PoetryDialogCache } from '../../elements/poetry/insert/openPoetryInsertDialog'
import type { PoemToInsert } from '../../elements/poetry/works/preparePoem'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { createElement } from './addElement'

export const IEditElementPoetry: ServiceId<V2EditElementPoetryAdapter> = Symbol('IEditElementPoetry')

/** Classical works, each on a slide of its own. */
@injectable()
export class V2EditElementPoetryAdapter {
  /** Opens the dialog where the user left it. */
  private poetryCache: PoetryDialogCache | null = null

  open() {
    openPoetryInsertDialog({
      poetryCache: this.poetryCache,
      insertPoetry: (poem) => this.add(poem),
      closePoetry: (cache) => (this.poetryCache = cache),
    })
  }

  add(poem: PoemToInsert) {
    return insertPoetryPage(poem)
  }

  createSlideSaveInfo(backgroundSource: string) {
    return createPoetrySlide(backgroundSource)
  }

  getPoetryModelData(poem: PoemToInsert) {
    return createElement('ClassicalWorkElement', poem)
  }

  getAudioModelData(source: PoemToInsert['source'], title: string) {
    return createRecitation({ source, title })
  }
}
