import { useEffect } from 'react'
import { GlobalStore } from '@pages/stores/global'

/** Counts the seconds of the class while its page is open. */
export function useTeachingClock() {
  useEffect(() => {
    let seconds = GlobalStore.get().inClassInfo?.teachingDuration ?? 0
    const timer = setInterval(() => {
      const { inClassInfo, isTeaching } = GlobalStore.get()
      if (!inClassInfo || !isTeaching()) return
      seconds++
      GlobalStore.set({ inClassInfo: { ...inClassInfo, teachingDuration: seconds } })
    }, 1000)
    return () => clearInterval(timer)
  }, [])
}
