import { useEffect, useState } from 'react'
import { poetryLogger } from '../poetryLogger'
import type { Poet } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { getMyPoetryByPoet } from '../works/myPoetry'
import type { FoundWork } from '../works/preparePoem'
import { BackButton } from './BackButton'
import { NothingFound } from './NothingFound'
import { PoetryWorkCard, workKey } from './PoetryWorkCard'

/** Also what the teacher has kept of the poet. */
async function fetchWorksOf(poet: Poet): Promise<FoundWork[]> {
  const { name, dynasty } = poet
  const [works, myPoems] = await Promise.all([
    classicalWorksApi.selectWorks({ author: name, dynasty }),
    getMyPoetryByPoet(poet).catch((): FoundWork[] => []),
  ])
  // The service finds parts of names too.
  return [...works.filter(({ author }) => author === name), ...myPoems]
}

export function PoetHomePage({ poet, onBack }: { poet: Poet; onBack(): void }) {
  const [works, setWorks] = useState<FoundWork[]>()
  useEffect(() => {
    fetchWorksOf(poet).then(setWorks, (error: unknown) =>
      poetryLogger().warn(`The works of ${poet.name} could not be listed.`, error),
    )
  }, [poet])
  return (
    <div className="poet-home">
      <header>
        <BackButton onClick={onBack} />
        <h2>
          {poet.dynasty} · {poet.name}
        </h2>
      </header>
      <div className="list">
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
