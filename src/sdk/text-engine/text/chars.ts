import { EditorDefaults } from '../values/constants'
import { Point, Size } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'

/** One entry of the char list. */
export type Char = TextChar | ExtensionChar

/** One UTF-16 code unit, or two that form one char. A paragraph delimiter is the two chars "\r" and "\n". */
export class TextChar {
  readonly TextCharObject: string

  constructor(text: string) {
    this.TextCharObject = text
  }

  ToText(): string {
    return this.TextCharObject
  }

  /** Compares with a text, not with another char. */
  Equals(text: unknown): boolean {
    return this.TextCharObject === text
  }

  Clone(): TextChar {
    return new TextChar(this.TextCharObject)
  }
}

/** An embedded element that takes one place of the char list and reads as U+FFFD. */
export class ExtensionChar {
  Style: Record<string, unknown> = {}
  /** Tag name of the page element that shows it. */
  Type = 'div'
  Text: string = EditorDefaults.UnkonwnChar
  /** Text of the stored run that carried the element. */
  RawText?: string
  /** The owner's data. The engine hands it back unchanged. */
  RawData?: unknown
  ClassName?: string
  Size = new Size()
  LogicalCenter?: Point

  get TextCharObject(): string {
    return EditorDefaults.UnkonwnChar
  }

  ToText(): string {
    return EditorDefaults.UnkonwnChar
  }

  Equals(_other: unknown): boolean {
    return false
  }

  /** The copy shares the style record and has no `RawData`. */
  Clone(): ExtensionChar {
    const copy = new ExtensionChar()
    copy.Style = this.Style
    copy.Type = this.Type
    copy.Text = this.Text
    copy.RawText = this.RawText
    copy.ClassName = this.ClassName
    copy.Size = new Size(this.Size.Width, this.Size.Height)
    if (this.LogicalCenter) copy.LogicalCenter = new Point(this.LogicalCenter.X, this.LogicalCenter.Y)
    return copy
  }

  /** A new, empty element; the layout places it. */
  Render(runProperty: RunProperty): HTMLElement {
    const element = document.createElement(this.Type)
    if (this.ClassName) element.className = this.ClassName
    element.style.position = 'absolute'
    if (runProperty.Foreground.Type === 'ColorBrush') element.style.color = runProperty.Foreground.Color
    return element
  }
}
