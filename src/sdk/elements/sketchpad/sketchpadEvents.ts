/*
 * Announces drawing through emitters made once, when the module loads, so all sketchpads share
 * them and an event alone doesn't tell which one fired it.
 */
import { Emitter } from '../../kernel/base/Emitter'

const startDraw = new Emitter()
/**
 * Starts and stops don't pair up: two fingers drawing together fire startDraw twice and stopDraw
 * once, and a wipe fires only stopDraw.
 */
const stopDraw = new Emitter()
const stopDrawImmediately = new Emitter()
const toolChange = new Emitter<string | undefined>()
const penWidthChange = new Emitter<number | undefined>()
const penColorChange = new Emitter<string | undefined>()

/** What hosts hear of pen and eraser. */
export const sketchpadEvents = {
  startDraw,
  stopDraw,
  stopDrawImmediately,
  toolChange,
  penWidthChange,
  penColorChange,
  onStartDraw: startDraw.event,
  onStopDraw: stopDraw.event,
  onStopDrawImmediately: stopDrawImmediately.event,
  onToolChange: toolChange.event,
  onPenWidthChange: penWidthChange.event,
  onPenColorChange: penColorChange.event,
}

/** The pointer on an ink layer. */
export const inkPointerEvents = {
  sketchMouseDown: new Emitter<PointerEvent>(),
  sketchMouseMove: new Emitter<PointerEvent>(),
  sketchMouseUp: new Emitter<PointerEvent>(),
}
