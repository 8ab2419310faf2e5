import { useRef, useState } from 'react'
import { poetryLogger } from '../poetryLogger'

/** Items of many sections, each section fetched once. One that fails is fetched again when it is asked for again. */
export function useSectionItems<Item>(fetchItems: (section: string) => Promise<Item[]>) {
  const [items, setItems] = useState<Partial<Record<string, Item[]>>>({})
  /** Sections that could not be fetched. */
  const [failed, setFailed] = useState<readonly string[]>([])
  const fetching = useRef(new Map<string, Promise<boolean>>())

  const fetchSection = async (section: string): Promise<boolean> => {
    setFailed((current) => current.filter((name) => name !== section))
    try {
      const fetched = await fetchItems(section)
      setItems((current) => ({ ...current, [section]: fetched }))
      return true
    } catch (error) {
      fetching.current.delete(section)
      setFailed((current) => [...current, section])
      poetryLogger().warn(`The section ${section} could not be fetched.`, error)
      return false
    }
  }
  /** Answers whether the items are there. */
  const load = (section: string): Promise<boolean> => {
    const present = fetching.current.get(section) ?? fetchSection(section)
    fetching.current.set(section, present)
    return present
  }
  return { items, failed, load }
}
