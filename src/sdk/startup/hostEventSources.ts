import { dictationEvents } from '../elements/dictation/dictationEvents'
import { sketchpadEvents } from '../elements/sketchpad/sketchpadEvents'
import type { Event } from '../kernel/base/Emitter'
import { EventNameOfOrvuPlay } from '../kernel/constants/hostEvents'
import { orvuDepsContainer } from '../kernel/di/container'
import { IStageService } from '../kernel/ids/IStageService'

/** Host events that don't come over the bus of named events. */
export const hostEventSources: Partial<Record<string, () => Event<any>>> = {
  [EventNameOfOrvuPlay.elementFullscreenChange]: () => orvuDepsContainer.get(IStageService).onElementFullscreenChange,
  [EventNameOfOrvuPlay.onHideExitDisplay]: () => orvuDepsContainer.get(IStageService).onHideExitDisplay,
  [EventNameOfOrvuPlay.setSystemVolume]: () => dictationEvents.onSystemVolumeChange,
  [EventNameOfOrvuPlay.startDraw]: () => sketchpadEvents.onStartDraw,
  [EventNameOfOrvuPlay.stopDraw]: () => sketchpadEvents.onStopDraw,
  [EventNameOfOrvuPlay.stopDrawImmediately]: () => sketchpadEvents.onStopDrawImmediately,
  [EventNameOfOrvuPlay.toolChange]: () => sketchpadEvents.onToolChange,
  [EventNameOfOrvuPlay.penWidthChange]: () => sketchpadEvents.onPenWidthChange,
  [EventNameOfOrvuPlay.penColorChange]: () => sketchpadEvents.onPenColorChange,
}
