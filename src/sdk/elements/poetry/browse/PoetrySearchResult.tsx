/*
 * Draws everything a search has found, poets before works, and leaves out a group that is empty.
 * When both are empty it says so and, in edit mode, offers to write the poem instead.
 */
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { usePoetryDialog } from '../insert/PoetryDialogContext'
import { NothingFound } from './NothingFound'
import { PoetCard } from './PoetCard'
import type { SearchResults } from './useWorkSearch'
import { PoetryWorkCard, workKey } from './PoetryWorkCard'

/**
 * The keywords come from the results and not from the search field, whose text can already be
 * ahead while an input method is composing. They also become the title of a poem created from
 * here.
 */
export function PoetrySearchResult({ results: { keywords, poets, works } }: { results: SearchResults }) {
  const { createPoetry } = usePoetryDialog()
  const isEditMode = useService(IConfigService).isEditMode()
  // From here on at least one group has entries, so the part below never draws an empty page.
  if (poets.length + works.length === 0)
    return (
      <NothingFound>
        <p>找不到古诗词《{keywords}》</p>
        {isEditMode && (
          <p>
            简单三步即可
            <button type="button" className="link" onClick={() => createPoetry(keywords)}>
              自行创建
            </button>
            属于自己的古诗词
          </p>
        )}
      </NothingFound>
    )
  return (
    <>
      {poets.length > 0 && (
        <section>
          <h3>诗人</h3>
          <div className="poets">
            {poets.map((poet) => (
              <PoetCard key={poet.id} poet={poet} />
            ))}
          </div>
        </section>
      )}
      {works.length > 0 && (
        <section>
          <h3>诗词</h3>
          <div className="works">
            {works.map((work) => (
              <PoetryWorkCard key={workKey(work)} work={work} list="search" />
            ))}
          </div>
        </section>
      )}
    </>
  )
}
