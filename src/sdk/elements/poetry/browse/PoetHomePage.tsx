/*
 * Shows a poet's works under a header with a way back. Works of the service and the teacher's own
 * poems are fetched together and drawn as one list, the service's first. Until an answer comes,
 * neither the cards nor the message for an empty list is drawn.
 */
import type { Poet } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { getMyPoetryByPoet } from '../works/myPoetry'
import type { FoundWork } from '../works/preparePoem'
import { BackButton } from './BackButton'
import { LoadingFailed } from './LoadingFailed'
import { NothingFound } from './NothingFound'
import { PoetryWorkCard, workKey } from './PoetryWorkCard'
import { useFetched } from './useFetched'

/** Also what the teacher has kept of the poet. */
async function fetchWorksOf(poet: Poet): Promise<FoundWork[]> {
  const { name, dynasty } = poet
  // Both requests run side by side. A failure of the teacher's own poems counts as none, while a
  // failure of the service rejects the whole and brings up the retry.
  const [works, myPoems] = await Promise.all([
    classicalWorksApi.selectWorks({ author: name, dynasty }),
    getMyPoetryByPoet(poet).catch((): FoundWork[] => []),
  ])
  // The service finds parts of names too.
  return [...works.filter(({ author }) => author === name), ...myPoems]
}

export function PoetHomePage({ poet, onBack }: { poet: Poet; onBack(): void }) {
  // `useFetched` keeps the function of the first render, so another poet needs a new mount. The
  // dialog ensures that by using the poet's id as key.
  const { value: works, hasFailed, load } = useFetched(() => fetchWorksOf(poet))
  return (
    <div className="poet-home">
      <header>
        <BackButton onClick={onBack} />
        <h2>
          {poet.dynasty} · {poet.name}
        </h2>
      </header>
      <div className="list">
        {hasFailed && <LoadingFailed onRetry={load} />}
        {works?.length === 0 && <NothingFound>暂无诗词</NothingFound>}
        <div className="works">
          {works?.map((work) => (
            <PoetryWorkCard key={workKey(work)} work={work} list="poet" />
          ))}
        </div>
      </div>
    </div>
  )
}
