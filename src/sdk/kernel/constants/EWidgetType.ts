/** Kind of editing handles. */
export enum EWidgetType {
  /** Handles on the box. */
  NORMAL = 0,
  /** Handles at the two ends. */
  LINE = 1,
}
