/*
 * Wraps a video.js player in a React component. One effect creates the player inside an empty div
 * and disposes of it, a second one hands it the address; they share the player through a ref, so
 * the creating effect has to stand first. Fullscreen is rerouted so that the player's full-window
 * mode and the app window change together.
 */
import { useEffect, useRef } from 'react'
import videojs from 'video.js'
import type ClickableComponent from 'video.js/dist/types/clickable-component'
import chinese from 'video.js/dist/lang/zh-CN.json'
import 'video.js/dist/video-js.css'
import { getFileIcon } from '@pages/ui-kit'
import { getCurrentWindow } from '@pages/window-system'
import './mediaPlayer.css'

type MediaPlayer = ReturnType<typeof videojs>

videojs.addLanguage('zh-CN', chinese)

function createPlayer(host: HTMLElement, isAudio: boolean): MediaPlayer {
  // Made by hand and not in JSX, because `dispose()` takes the element out of the page itself and
  // React must not be managing it.
  const element = document.createElement('video-js')
  element.className = 'vjs-big-play-centered'
  host.append(element)
  const player = videojs(element, {
    autoplay: false,
    controls: true,
    fill: true,
    language: 'zh-CN',
    controlBar: { pictureInPictureToggle: false },
    userActions: { doubleClick: false },
    ...(isAudio && { audioPosterMode: true, poster: getFileIcon('mp3') }),
  })
  fillScreenWithWindow(player)
  return player
}

/** The player fills the page and the window the screen; the browser's own way would lay a notice over the picture. */
function fillScreenWithWindow(player: MediaPlayer) {
  // Set on the instance, these hide the methods of the prototype, so the player's own fullscreen
  // button takes this way too.
  Object.assign(player, {
    requestFullscreen: () => player.enterFullWindow(),
    exitFullscreen: () => player.exitFullWindow(),
  })
  // Its buttons keep the keys that they hear to themselves.
  const leaveByKey = ({ key }: KeyboardEvent) => key === 'Escape' && player.isFullscreen() && player.exitFullWindow()
  // Listens in the capture phase: the player's root gets the key before the button that has the
  // focus can stop it.
  player.el().addEventListener('keydown', leaveByKey as EventListener, true)
  // Button and Escape both end in these events, so the window follows whichever was used.
  player.on(['enterFullWindow', 'exitFullWindow'], () => {
    const isFull = Boolean(player.isFullscreen())
    getCurrentWindow()?.setFullscreen(isFull)
    const button = player.getDescendant('ControlBar', 'FullscreenToggle') as ClickableComponent | undefined
    button?.controlText(isFull ? 'Exit Fullscreen' : 'Fullscreen')
  })
}

export default function MediaPlayerView({ url, isAudio }: { url: string; isAudio: boolean }) {
  const host = useRef<HTMLDivElement>(null)
  const player = useRef<MediaPlayer>(undefined)

  useEffect(() => {
    const created = createPlayer(host.current!, isAudio)
    player.current = created
    return () => {
      // Has to come before `dispose()`: leaving fires `exitFullWindow`, whose listener takes the
      // window out of fullscreen, and a disposed player has no listeners left.
      if (created.isFullscreen()) void created.exitFullscreen()
      created.dispose()
    }
  }, [isAudio])

  // The browser finds out by itself what the file really is.
  useEffect(() => void player.current!.src({ src: url, type: 'video/mp4' }), [url])

  return <div ref={host} className="media-player" />
}
