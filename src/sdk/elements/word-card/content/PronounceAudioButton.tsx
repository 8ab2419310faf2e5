/*
 * Plays the recording of a word and shows whether it is sounding. Before a button starts, it fires
 * a shared event on which buttons with another source stop, and then allocates its own audio. The
 * end of the recording, a failure, a visibility change of the document or unmounting frees the
 * audio again.
 */
import { useEffect, useRef, useState } from 'react'
import { initMediaHack } from '../../../kernel/media/initMediaHack'
import type { MediaAllocation } from '../../../kernel/media/MediaAllocator'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import { vocabularyPageEvents } from '../vocabularyPageEvents'
import { SpeakerIcon } from '../../elementIcons'
import './pronounceAudioButton.css'

const { audioHack } = initMediaHack()

/** Reads a word aloud. One word at a time sounds in the whole page. */
export function PronounceAudioButton({ source }: { source?: string }) {
  const { isPlaying, play } = usePronunciation(source)
  const isCopy = useIsCopy()
  return (
    <button
      type="button"
      className={`orvu__pronounce-button ${isPlaying ? 'playing' : ''}`}
      aria-label="播放读音"
      data-orvu-cursor="pointer"
      disabled={!source && !isCopy}
      onClick={() => void play()}
    >
      <SpeakerIcon width={24} height={24} />
    </button>
  )
}

function usePronunciation(source?: string) {
  const [isPlaying, setPlaying] = useState(false)
  // A ref, so that listeners and cleanup from an earlier render still find the current allocation.
  const playing = useRef<MediaAllocation>(undefined)

  // Can be called repeatedly: once the allocation is cleared, nothing is freed a second time.
  const stop = () => {
    if (playing.current) audioHack.free(playing.current.allocId)
    playing.current = undefined
    setPlaying(false)
  }
  useEffect(() => {
    const pausing = vocabularyPageEvents.onPausePlayingAudioEvent((next) => {
      if (next.source !== source) stop()
    })
    document.addEventListener('visibilitychange', stop)
    return () => {
      pausing.dispose()
      document.removeEventListener('visibilitychange', stop)
      stop()
    }
  }, [source])

  const play = async () => {
    // A copy's button stays enabled without a source, so the check is needed here too.
    if (!source) return
    vocabularyPageEvents.pausePlayingAudioEvent.fire({ source })
    stop()
    const allocation = audioHack.allocSync(source)
    // Kept before playback is awaited. If a second click replaces the recording, a late failure of
    // the first no longer matches and doesn't stop the second.
    playing.current = allocation
    allocation.media.addEventListener('ended', stop)
    setPlaying(true)
    // Paused, or a recording that can't be played.
    await allocation.media.play().catch(() => playing.current === allocation && stop())
  }
  return { isPlaying, play }
}
