import { useRef, useState } from 'react'
import { poetryLogger } from '../poetryLogger'
import type { Poet } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { searchMyPoetry } from '../works/myPoetry'
import type { FoundWork } from '../works/preparePoem'

const MAX_LENGTH = 18

export interface SearchResults {
  keywords: string
  poets: Poet[]
  works: FoundWork[]
}

/** Among the service's works and the teacher's own poems. These may be missing without hiding the works. */
async function findWorks(keywords: string): Promise<SearchResults> {
  const [works, poets, { workList, authorList }] = await Promise.all([
    classicalWorksApi.selectWorks({ title: keywords, pagesize: 20 }),
    classicalWorksApi.selectAuthors({ keywords }),
    searchMyPoetry(keywords).catch((error: unknown) => {
      poetryLogger().warn("The teacher's own poems could not be searched.", error)
      return { workList: [], authorList: [] }
    }),
  ])
  return { keywords, poets: [...poets, ...authorList], works: [...works, ...workList] }
}

/** The text in the search field, and what was found for it as soon as that is known. */
export function useWorkSearch(onFound: (results: SearchResults) => void) {
  const [text, setText] = useState('')
  const [results, setResults] = useState<SearchResults>()
  const [hasFailed, setHasFailed] = useState(false)
  /** Only the newest search counts. */
  const newest = useRef<string>()

  const searchWorks = async (typed: string) => {
    const keywords = typed.slice(0, MAX_LENGTH)
    newest.current = keywords
    setText(keywords)
    setResults(undefined)
    setHasFailed(false)
    if (!keywords) return
    try {
      const found = await findWorks(keywords)
      if (newest.current !== keywords) return
      setResults(found)
      onFound(found)
    } catch (error) {
      poetryLogger().warn('Works could not be searched.', error)
      if (newest.current === keywords) setHasFailed(true)
    }
  }
  return { text, setText, results, hasFailed, searchWorks }
}
