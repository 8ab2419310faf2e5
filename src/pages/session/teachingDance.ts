import type { SessionTools } from './sessionTools'
import type { TeachingStatus } from './teachingStatus'

const beatMs = 600_000
/** After a shorter absence the class can't have ended unnoticed. */
const longAbsenceMs = 300_000

/** Tells the cloud that a class goes on, and asks whether it does after the main window was away for long. */
export function createTeachingDance(
  { store, logger }: Pick<SessionTools, 'store' | 'logger'>,
  { keepTeaching }: Pick<TeachingStatus, 'keepTeaching'>,
  checkTeachingStatus: () => Promise<void>,
) {
  let waitingBeat: ReturnType<typeof setTimeout> | undefined
  let hiddenSince: number | undefined
  let cleanUps: (() => void)[] = []

  const runningClass = () => store.get().inClassInfo?.teachingUid
  const schedule = (delayMs: number) => {
    clearTimeout(waitingBeat)
    waitingBeat = setTimeout(beat, delayMs)
  }

  function beat() {
    const teachingUid = runningClass()
    if (!teachingUid) return
    logger.info('[teachingDance]', 'keep dance')
    keepTeaching(teachingUid).catch(() => {}) // The next beat tells the cloud again.
    schedule(beatMs)
  }

  function followVisibility() {
    if (document.hidden) {
      hiddenSince = Date.now()
      return
    }
    const wasAwayLong = hiddenSince !== undefined && Date.now() - hiddenSince >= longAbsenceMs
    hiddenSince = undefined
    if (wasAwayLong && runningClass()) void checkTeachingStatus()
  }

  return {
    init() {
      document.addEventListener('visibilitychange', followVisibility)
      cleanUps.push(() => document.removeEventListener('visibilitychange', followVisibility))
    },
    destroy() {
      for (const cleanUp of cleanUps) cleanUp()
      cleanUps = []
    },
    startDance(immediate = false) {
      if (!store.get().isNoLoginMode()) schedule(immediate ? 0 : beatMs)
    },
    stopDance: () => clearTimeout(waitingBeat),
  }
}

export type TeachingDance = ReturnType<typeof createTeachingDance>
