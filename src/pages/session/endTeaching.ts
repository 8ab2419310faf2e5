import { withinTime } from '@shared/withinTime'
import type { AccNode } from './accNode'
import { onHostPage } from './onHostPage'
import type { SessionTools } from './sessionTools'
import type { TeachingDance } from './teachingDance'
import type { TeachingStatus } from './teachingStatus'
import type { TeachingWindows } from './teachingWindows'

const farewellMs = 3000

export interface ClassParts {
  status: TeachingStatus
  dance: TeachingDance
  teachingWindows: TeachingWindows
  accNode: AccNode
}

/** Ends the running class, and finds out whether it has ended elsewhere. */
export function createClassEnd(tools: SessionTools, { status, dance, teachingWindows, accNode }: ClassParts) {
  const { store, settings, ws, accWs, mervik, logger, services } = tools
  /** The classroom service is still busy with the end of the last class. */
  let teachingEnding = false
  /** The link was lost before the classroom service could take its devices out of the class. */
  let isUnheard = false
  ws.on('Open', () => {
    if (isUnheard && !store.get().isTeaching()) void releaseDevices()
    else teachingEnding = false
  })

  async function releaseDevices() {
    teachingEnding = true
    isUnheard = false
    try {
      await ws.call('classroom.management.finishTeaching', null)
    } catch {
      isUnheard = true
    }
    teachingEnding = false
  }

  /** Tells those outside that the class has ended. A program that doesn't answer keeps nobody waiting. */
  async function sayFarewell(teachingUid: string, localOnly: boolean) {
    const isForCloud = !localOnly && !store.get().isNoLoginMode()
    const said = Promise.all([releaseDevices(), isForCloud && endInCloud(teachingUid)])
    await withinTime(said, farewellMs).catch(() => {})
  }

  async function endInCloud(teachingUid: string) {
    try {
      await status.deleteTeaching(teachingUid)
      logger.info('endTeaching:', teachingUid)
    } catch {
      logger.error('endTeaching faild', teachingUid) // The cloud ends a class that nobody keeps alive.
    }
  }

  function forgetClass() {
    services.clearMessages?.()
    services.deviceManager?.clearState()
    if (store.get().thumbnailScreens.length > 0) services.closeFullscreenPreview?.()
    store.get().clearInClassInfo()
    dance.stopDance()
    teachingWindows.closeTeachingWindows()
    services.activityManager?.clear()
    if (settings().forTeachingSetting.clearGroup) services.deviceItemManager?.clearCache(true)
    else services.deviceItemManager?.clear()
    services.discussionService?.clear()
    services.discussionService?.end()
  }

  /** Takes longer than the window may be there. */
  const announceEnd = onHostPage(tools, 'session-announce-class-end', () => {
    mervik.push('class_end', {}, true)
    // The report still belongs to the class.
    setTimeout(() => {
      if (!store.get().isTeaching()) mervik.setCommonProps({ teaching_uid: '', teaching_class: '' })
    }, 1000)
    void leaveNetwork()
  })

  /** The storage driver must forget the class before it announces this computer without one. */
  async function leaveNetwork() {
    await Promise.all(
      ['stopDiscovery', 'removePeerMetaData'].map((method) =>
        accWs
          .call(`acc.storageDriver.mgmtService.${method}`, null)
          .catch((error: unknown) => logger.error(method, error)),
      ),
    )
    void accNode.regist()
  }

  /**
   * Leaves the class at once, and resolves when everybody knows or had their time to answer. With `localOnly` the cloud
   * isn't told.
   */
  async function endTeaching(localOnly = false): Promise<void> {
    const teachingUid = store.get().inClassInfo?.teachingUid
    const farewell = teachingUid && sayFarewell(teachingUid, localOnly)
    forgetClass()
    void announceEnd()
    await farewell
  }

  async function checkTeachingStatus(): Promise<void> {
    const { isNoLoginMode, startupEndTeaching, inClassInfo, device } = store.get()
    if (isNoLoginMode()) return
    if (startupEndTeaching) {
      logger.info('checkTeachingStatus startupEndTeaching')
      // First, as the next class may begin during the farewell.
      store.set({ startupEndTeaching: false })
      return endTeaching()
    }
    if (!inClassInfo?.teachingUid) return

    const { teachingUid, classInfo } = inClassInfo
    let reply: { teachingStatus: boolean }
    try {
      reply = await status.fetchTeachingStatus(teachingUid)
    } catch {
      return // As long as the cloud doesn't say otherwise, the class goes on.
    }
    if (store.get().inClassInfo?.teachingUid !== teachingUid) return
    if (reply.teachingStatus) {
      mervik.setCommonProps({ teaching_uid: teachingUid, teaching_class: classInfo.className })
    } else {
      logger.info('checkTeachingStatus endTeachingAction:', JSON.stringify(reply), device.deviceId)
      await endTeaching(true)
    }
  }

  return { endTeaching, checkTeachingStatus, isTeachingEnding: () => teachingEnding }
}

export type ClassEnd = ReturnType<typeof createClassEnd>
