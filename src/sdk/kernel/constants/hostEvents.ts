/** Names by which a host subscribes with `on` of the play runtime. */
export enum EventNameOfOrvuPlay {
  /** Not supported. */
  OnOpenBrowser = 'onOpenBrowser',
  elementFullscreenChange = 'elementFullscreenChange',
  onHideExitDisplay = 'onHideExitDisplay',
  setSystemVolume = 'setSystemVolume',
  minimize = 'minimize',
  /** With the pictures to insert, laid out on a page of 1280 x 720. */
  insertVx = 'insertVx',
  exitDisplay = 'exitDisplay',
  startDraw = 'element.sketchpad.accelerator.start.drawing',
  stopDraw = 'element.sketchpad.accelerator.stop.drawing',
  stopDrawImmediately = 'element.sketchpad.accelerator.stop.drawing.immediately',
  toolChange = 'stage.teaching.tool.change',
  penWidthChange = 'element.sketchpad.change.pen.width',
  penColorChange = 'element.sketchpad.change.pen.color',
}
