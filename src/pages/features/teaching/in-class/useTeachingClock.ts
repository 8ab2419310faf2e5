import { useEffect } from 'react'
import { GlobalStore } from '@pages/stores/global'

/** Each change saves the whole running class to the disk, all day long. */
const keptEverySeconds = 10

/** Counts the seconds of the class while its page is open. */
export function useTeachingClock() {
  useEffect(() => {
    let seconds = GlobalStore.get().inClassInfo?.teachingDuration ?? 0
    const timer = setInterval(() => {
      const { inClassInfo, isTeaching } = GlobalStore.get()
      if (!inClassInfo || !isTeaching()) return
      seconds++
      if (seconds % keptEverySeconds > 0) return
      GlobalStore.set({ inClassInfo: { ...inClassInfo, teachingDuration: seconds } })
    }, 1000)
    return () => clearInterval(timer)
  }, [])
}
