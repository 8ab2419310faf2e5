/** A button of an element that the host shows beside its selection box. */
export interface WidgetButton {
  key: string
  /** The text. */
  value: string
  isShow: boolean
  onClick(): void
}
