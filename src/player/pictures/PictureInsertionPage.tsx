import { useEffect, useRef } from 'react'
import { onHostMessage, postToHost } from '../hostMessages'
import { insertPictures } from './insertPictures'

/** Adds pictures to a courseware behind the scenes. */
export function PictureInsertionPage() {
  const stage = useRef<HTMLDivElement>(null)
  useEffect(
    () =>
      onHostMessage('insertion', async (insertion) => {
        const tellProgress = () => postToHost({ type: 'onInsertProgress' })
        try {
          const page = await insertPictures(stage.current!, insertion, tellProgress)
          postToHost({ type: 'onInsertEnd', data: { page } })
        } catch (error) {
          console.error('The pictures were not inserted.', error)
          postToHost({ type: 'onInsertEnd', data: { problem: (error as Error).message } })
        }
      }),
    [],
  )
  return <div ref={stage} className="player-stage" />
}
