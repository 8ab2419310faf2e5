/** Names as the courseware file has them. */

export enum ArrangingType {
  Horizontal = 'Horizontal',
  Vertical = 'Vertical',
  Mongolian = 'Mongolian',
}

/**
 * Paragraphs write these values into the file unchanged, so a changed text here changes the file
 * as well.
 */
export enum TextAlignment {
  Left = 'Left',
  Right = 'Right',
  Center = 'Center',
  Justify = 'Justify',
}

/** Bullets and numberings. */
export enum MarkerStyle {
  /**
   * Also what a paragraph gets when its stored marker isn't in this list.
   */
  None = 'None',
  Circle = 'Circle',
  Rect = 'Rect',
  Box = 'Box',
  Square = 'Square',
  LowerLatin = 'LowerLatin',
  UpperLatin = 'UpperLatin',
  Decimal = 'Decimal',
  Decimal1 = 'Decimal1',
  Decimal2 = 'Decimal2',
  Tick = 'Tick',
}

export enum IndentType {
  Hanging = 'Hanging',
  FirstLine = 'FirstLine',
  None = 'None',
}

export enum FontVariants {
  Normal = 'Normal',
  Superscript = 'Superscript',
  Subscript = 'Subscript',
  Ordinal = 'Ordinal',
  Inferior = 'Inferior',
  Ruby = 'Ruby',
}

export enum BorderType {
  None = 'None',
  Normal = 'Normal',
  Dash = 'Dash',
  DotDash = 'DotDash',
  LongDash = 'LongDash',
}

export enum Direction {
  LeftToRight = 'LeftToRight',
  RightToLeft = 'RightToLeft',
}

/** The sides of the box that follow the text. */
export enum SizeToContent {
  Manual = 'Manual',
  Width = 'Width',
  Height = 'Height',
  /**
   * A value of its own, because texts can't be combined like flags: code that asks whether the
   * width follows the text has to check for Width and for this.
   */
  WidthAndHeight = 'WidthAndHeight',
}

export enum AutoNumberType {
  /**
   * This list has Nil where MarkerStyle and IndentType have None, so a value can't be passed from
   * one to the other.
   */
  Nil = 'Nil',
  AlphaLcPeriod = 'AlphaLcPeriod',
  AlphaUcPeriod = 'AlphaUcPeriod',
  ArabicParenBoth = 'ArabicParenBoth',
  ArabicPeriod = 'ArabicPeriod',
  CircleNumDbPlain = 'CircleNumDbPlain',
  AlphaLcParenR = 'AlphaLcParenR',
  ArabicParenR = 'ArabicParenR',
  RomanLcPeriod = 'RomanLcPeriod',
  RomanUcPeriod = 'RomanUcPeriod',
  Ea1JpnChsDbPeriod = 'Ea1JpnChsDbPeriod',
}
