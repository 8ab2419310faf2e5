/*
 * Shows pictures in an embedded player page and acts on what that page reports. Once the frame has
 * loaded, the picture addresses are posted to it; from then on messages come back that change the
 * title, close or minimise the window, or open the dialog for inserting. The message listener
 * lives as long as the component.
 */
import { useEffect, useRef, useState } from 'react'
import type { FilePreviewPictures } from '@pages/files'
import { Spin } from '@pages/ui-kit'
import { getCurrentWindow } from '@pages/window-system'
import type { PictureToInsert, PlayerMessage, PlayerRequest } from '@shared/playerMessages'
import { onPlayerMessage, playerAddress } from '../courseware/playerMessages'
import playerStyles from '../courseware/VxCloudPreview.module.css'
import { PreviewLayout } from '../PreviewLayout'
import { InsertPicturesModal } from './InsertPicturesModal'

/** Several pictures in the player, beside each other or one alone, to write on and to put into a courseware. */
export function PicturesPreview({ pictures }: FilePreviewPictures) {
  const frame = useRef<HTMLIFrameElement>(null)
  const address = playerAddress('pictures')
  const [isLoading, setLoading] = useState(true)
  // Index of the picture shown alone; undefined while no single one is.
  const [shown, setShown] = useState<number>()
  const [toInsert, setToInsert] = useState<PictureToInsert[]>()
  // The next file has the window at its normal size.
  useEffect(() => () => getCurrentWindow()?.unmaximize(), [])

  useEffect(() => {
    const receive = (message: PlayerMessage) => {
      if (message.type === 'onPictureChange') setShown(message.data)
      if (message.type === 'exitDisplay') getCurrentWindow()?.close()
      if (message.type === 'minimize') getCurrentWindow()?.minimize()
      if (message.type === 'insertVx') setToInsert(message.data)
    }
    // Returns the function that stops listening, which React calls when the preview goes away.
    return onPlayerMessage(frame.current!, address, receive)
  }, [address])

  // Runs on the frame's load event, as a message posted earlier would find no listener in the
  // page.
  function start() {
    setLoading(false)
    // The class should see them.
    getCurrentWindow()?.maximize()
    const sources = pictures.map(({ url }) => url)
    const request: PlayerRequest = { type: 'pictures', data: sources }
    // Naming the origin keeps the browser from delivering the addresses if the frame holds a page
    // from elsewhere.
    frame.current!.contentWindow!.postMessage(request, new URL(address).origin)
  }

  // Compared with undefined because 0 is a valid index: the first picture must give its name, not
  // the count.
  const title = shown === undefined ? `${pictures.length} 张图片` : pictures[shown].name
  return (
    <PreviewLayout fileName={title}>
      {isLoading && (
        <div className={playerStyles.loading}>
          <Spin />
        </div>
      )}
      <iframe
        ref={frame}
        className={playerStyles.player}
        src={address}
        aria-label={title}
        allow="fullscreen"
        onLoad={start}
      />
      {toInsert && <InsertPicturesModal pictures={toInsert} onClose={() => setToInsert(undefined)} />}
    </PreviewLayout>
  )
}
