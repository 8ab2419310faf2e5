/*
 * Lists poets by dynasty. The names of the dynasties are fetched first and become the sections;
 * the poets of each are fetched when its section comes into view. If the names can't be had, a
 * fixed list takes their place, so the tab still works.
 */
import { useEffect, useState } from 'react'
import { poetryLogger } from '../poetryLogger'
import type { Poet } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { dynastyColor, dynastyOrder } from './dynasties'
import { PoetCard } from './PoetCard'
import { SectionList } from './SectionList'
import { useSectionItems } from './useSectionItems'

/** Nobody is known by name from before. */
const firstPoets = '周'
/**
 * The starting dynasty must be in `dynastyOrder`: with an index of -1, `slice` would leave only
 * the last entry.
 */
const usualDynasties = dynastyOrder.slice(dynastyOrder.indexOf(firstPoets))

async function fetchDynasties(): Promise<string[]> {
  try {
    const dynasties = await classicalWorksApi.getDynasties()
    // An empty answer falls through to the usual dynasties, just as a failed one does.
    if (dynasties.length > 0) return dynasties.map(({ dynasty }) => dynasty)
  } catch (error) {
    poetryLogger().warn('The dynasties could not be listed; the usual ones are shown.', error)
  }
  return usualDynasties
}

export function PoetryPoetTab() {
  const [dynasties, setDynasties] = useState<string[]>()
  // The section's name is also the dynasty asked for, so names must be distinct and known to the
  // service.
  const { items, failed, load } = useSectionItems<Poet>((dynasty) => classicalWorksApi.selectAuthors({ dynasty }))
  useEffect(() => void fetchDynasties().then(setDynasties), [])
  // `SectionList` takes its first current name from the sections at mount, so it must not be
  // mounted before they are known.
  if (!dynasties) return null
  return (
    <SectionList
      label="朝代:"
      sections={dynasties.map((name) => ({ name, title: name, color: dynastyColor(name) }))}
      items={items}
      failed={failed}
      onNeed={load}
      draw={(poets) => (
        <div className="poets">
          {poets.map((poet) => (
            <PoetCard key={poet.id} poet={poet} />
          ))}
        </div>
      )}
    />
  )
}
