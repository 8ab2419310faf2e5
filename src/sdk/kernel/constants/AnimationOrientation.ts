/** Where the movement of an animation goes. */
export enum AnimationOrientation {
  RightToLeft = 'RightToLeft',
  LeftToRight = 'LeftToRight',
  BottomToTop = 'BottomToTop',
  TopToBottom = 'TopToBottom',
  /**
   * These four run along a diagonal, named from the corner they start at to the one they reach.
   */
  LeftTopToRightBottom = 'LeftTopToRightBottom',
  RightTopToLeftBottom = 'RightTopToLeftBottom',
  RightBottomToLeftTop = 'RightBottomToLeftTop',
  LeftBottomToRightTop = 'LeftBottomToRightTop',
}
