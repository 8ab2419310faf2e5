import { uuid } from '../../../kernel/utils/uuid'
import { PageDialog } from '../../../ui/tool-window/PageDialog'
import type { PoemToInsert } from '../works/preparePoem'
import type { PoetryTab } from './PoetryHome'
import { PoetryInsertDialog } from './PoetryInsertDialog'

/** What each caller keeps for the next time. */
export interface PoetryDialogCache {
  curTab: PoetryTab
}

export interface PoetryInsertDialogOptions {
  poetryCache: PoetryDialogCache | null
  insertPoetry(poem: PoemToInsert): unknown
  closePoetry?(cache: PoetryDialogCache): void
}

const dialog = new PageDialog('orvu-poetry')

/** Lets the teacher find a classical work or write a poem, and gives it to the caller. */
export function openPoetryInsertDialog({ poetryCache, insertPoetry, closePoetry }: PoetryInsertDialogOptions) {
  dialog.show(
    <PoetryInsertDialog
      key={uuid()}
      firstTab={poetryCache?.curTab ?? 'textbook'}
      onInsert={insertPoetry}
      onClose={(curTab) => {
        dialog.close()
        closePoetry?.({ curTab })
      }}
    />,
  )
}
