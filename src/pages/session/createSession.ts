import { createAccNode } from './accNode'
import { type ClassEnd, createClassEnd } from './endTeaching'
import { createLogout } from './logout'
import { createNoLoginMode } from './noLoginMode'
import type { SessionTools } from './sessionTools'
import { createTeachingDance } from './teachingDance'
import { createTeachingStatus } from './teachingStatus'
import { createTeachingWindows } from './teachingWindows'

/** The teacher's way through the app: with or without login, into a class and out again. */
export function createSession(tools: SessionTools) {
  const status = createTeachingStatus(tools)
  const accNode = createAccNode(tools)
  const teachingWindows = createTeachingWindows(tools)
  const teachingDance = createTeachingDance(tools, status, () => classEnd.checkTeachingStatus())
  const classEnd: ClassEnd = createClassEnd(tools, { status, dance: teachingDance, teachingWindows, accNode })
  const noLoginMode = createNoLoginMode(tools, teachingWindows, accNode)
  return {
    ...status,
    ...teachingWindows,
    ...classEnd,
    ...createLogout(tools, classEnd, noLoginMode),
    accNode,
    noLoginMode,
    teachingDance,
  }
}
