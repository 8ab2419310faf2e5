/** All comparisons here are exact: callers that need a tolerance use `Epsilon` or `RenderEpsilon`. */
export class Point {
  X: number
  Y: number

  constructor(x = 0, y = 0) {
    this.X = x
    this.Y = y
  }

  Equals(other?: Point | null) {
    return !!other && this.X === other.X && this.Y === other.Y
  }
}

/** What has an extent. Setting it to less than nothing gives 0. */
abstract class Extent {
  protected width: number
  protected height: number

  constructor(width = 0, height = 0) {
    this.width = width
    this.height = height
  }

  get Width() {
    return this.width
  }
  set Width(value: number) {
    this.width = Math.max(value, 0)
  }

  get Height() {
    return this.height
  }
  set Height(value: number) {
    this.height = Math.max(value, 0)
  }
}

export class Size extends Extent {
  static get Empty() {
    return new Size()
  }

  get IsEmpty() {
    return this.width === 0 && this.height === 0
  }

  Equals(other?: Size | null) {
    return !!other && this.width === other.Width && this.height === other.Height
  }
}

/** A value: reading its `Point` or `Size` gives a copy. Stored rects are changed in place through the setters. */
export class Rect extends Extent {
  X: number
  Y: number

  constructor(position?: Point, size?: Size) {
    super(size?.Width, size?.Height)
    this.X = position?.X ?? 0
    this.Y = position?.Y ?? 0
  }

  static get Empty() {
    return new Rect()
  }

  static of(x: number, y: number, width: number, height: number) {
    const rect = new Rect()
    rect.X = x
    rect.Y = y
    rect.width = width
    rect.height = height
    return rect
  }

  get Point() {
    return new Point(this.X, this.Y)
  }
  set Point(value: Point) {
    this.X = value.X
    this.Y = value.Y
  }

  get Size() {
    return new Size(this.width, this.height)
  }
  set Size(value: Size) {
    this.width = value.Width
    this.height = value.Height
  }

  get Left() {
    return this.X
  }
  set Left(value: number) {
    this.X = value
  }

  get Top() {
    return this.Y
  }
  set Top(value: number) {
    this.Y = value
  }

  /** Setting it moves the rect; the width stays. */
  get Right() {
    return this.X + this.width
  }
  set Right(value: number) {
    this.X = value - this.width
  }

  /** Setting it moves the rect; the height stays. */
  get Bottom() {
    return this.Y + this.height
  }
  set Bottom(value: number) {
    this.Y = value - this.height
  }

  /** Only the width counts. */
  get IsEmpty() {
    return this.width <= 0
  }

  Equals(other?: Rect | null) {
    return (
      !!other && this.X === other.X && this.Y === other.Y && this.width === other.Width && this.height === other.Height
    )
  }

  Clone() {
    return Rect.of(this.X, this.Y, this.width, this.height)
  }

  Center() {
    return new Point((this.Left + this.Right) / 2, (this.Top + this.Bottom) / 2)
  }

  OffsetRect(dx: number, dy: number) {
    return Rect.of(this.X + dx, this.Y + dy, this.width, this.height)
  }

  /** Grows this rect so that it covers the other one too. */
  Union(other: Rect) {
    if (this.IsEmpty) {
      this.Point = other.Point
      this.Size = other.Size
      return
    }
    if (other.IsEmpty) return

    const left = Math.min(this.Left, other.Left)
    const top = Math.min(this.Top, other.Top)
    this.width = joinedExtent(this.width, other.Width, Math.max(this.Right, other.Right) - left)
    this.height = joinedExtent(this.height, other.Height, Math.max(this.Bottom, other.Bottom) - top)
    this.X = left
    this.Y = top
  }
}

function joinedExtent(first: number, second: number, joined: number) {
  return first === Infinity || second === Infinity ? Infinity : Math.max(joined, 0)
}
