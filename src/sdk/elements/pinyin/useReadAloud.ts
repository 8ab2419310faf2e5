import { useEffect, useState } from 'react'
import { PinyinAudioPlayList } from './PinyinAudioPlayList'

/** One cell, or all of them in turn. */
export type ReadPart = number | 'all'

/** Plays recordings one after the other, those of one part at a time. */
export function useReadAloud() {
  const [playList] = useState(() => new PinyinAudioPlayList())
  const [playing, setPlaying] = useState<ReadPart>()

  useEffect(() => {
    const stop = () => playList.stopPlayingAudio()
    document.addEventListener('visibilitychange', stop)
    return () => {
      document.removeEventListener('visibilitychange', stop)
      stop()
    }
  }, [playList])

  const play = (part: ReadPart, recordings: string[]) => {
    playList.stopPlayingAudio()
    setPlaying(part)
    let left = recordings.length
    const onEnd = () => {
      if (--left === 0) setPlaying(undefined)
    }
    for (const recording of recordings) playList.playAudio(recording, onEnd)
  }
  return { playing, play, stop: () => playList.stopPlayingAudio() }
}
