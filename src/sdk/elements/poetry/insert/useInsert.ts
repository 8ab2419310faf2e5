import { message } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { poetryLogger } from '../poetryLogger'
import type { PoemToInsert } from '../works/preparePoem'

/** Hands over one poem at a time. When that fails, the dialog stays open. */
export function useInsert(onInsert: (poem: PoemToInsert) => unknown, onDone: () => void) {
  const isBusy = useRef(false)
  const isOpen = useRef(true)
  const [isInserting, setIsInserting] = useState(false)
  useEffect(() => () => void (isOpen.current = false), [])

  const insert = async (prepare: () => Promise<PoemToInsert>) => {
    if (isBusy.current) return
    isBusy.current = true
    setIsInserting(true)
    try {
      const poem = await prepare()
      // The teacher may have closed the dialog meanwhile.
      if (!isOpen.current) return
      await onInsert(poem)
      onDone()
    } catch (error) {
      poetryLogger().error('The poem could not be inserted.', error)
      void message.error('古诗词插入失败，请稍后重试')
    }
    isBusy.current = false
    setIsInserting(false)
  }
  return { isInserting, insert }
}
