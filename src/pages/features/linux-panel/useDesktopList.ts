import { useEffect, useState } from 'react'

interface DesktopList<Item> {
  load: () => Promise<Item[]>
  onChange: (handler: () => void) => () => void
}

/** A list that the desktop keeps. When it can't be read, the last one stays. */
export function useDesktopList<Item>({ load, onChange }: DesktopList<Item>): Item[] {
  const [items, setItems] = useState<Item[]>([])
  useEffect(() => {
    let isGone = false
    const reload = () =>
      void load().then(
        (next) => isGone || setItems(next),
        () => {},
      )
    const stopListening = onChange(reload)
    reload()
    return () => {
      isGone = true
      stopListening()
    }
  }, [load, onChange])
  return items
}
