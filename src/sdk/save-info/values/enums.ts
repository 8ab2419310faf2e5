/** Names as the courseware file has them. */

export enum Stretch {
  None = 'None',
  Fill = 'Fill',
  Uniform = 'Uniform',
  UniformToFill = 'UniformToFill',
}

export enum TileMode {
  None = 'None',
  FlipX = 'FlipX',
  FlipY = 'FlipY',
  FlipXY = 'FlipXY',
  Tile = 'Tile',
}

export enum BrushMappingMode {
  Absolute = 'Absolute',
  RelativeToBoundingBox = 'RelativeToBoundingBox',
}

export enum HorizontalAlignment {
  Left = 'Left',
  Center = 'Center',
  Right = 'Right',
  Stretch = 'Stretch',
}

export enum VerticalAlignment {
  Top = 'Top',
  Center = 'Center',
  Bottom = 'Bottom',
  Stretch = 'Stretch',
}

export enum ELineType {
  None = 'None',
  Normal = 'Normal',
  Dash = 'Dash',
  DotDash = 'DotDash',
  LongDash = 'LongDash',
  StartArrow = 'StartArrow',
  EndArrow = 'EndArrow',
  DoubleArrow = 'DoubleArrow',
  StartDotArrow = 'StartDotArrow',
  EndDotArrow = 'EndDotArrow',
  DoubleDotArrow = 'DoubleDotArrow',
}

export enum EFillMode {
  Norm = 'Norm',
  None = 'None',
  Darken = 'Darken',
  DarkenLess = 'DarkenLess',
  Lighten = 'Lighten',
  LightenLess = 'LightenLess',
}
