import type { SaveInfoParserClass } from '../kernel/ids/ISaveInfoService'
import { AppUriParser, BlobUriParser, HttpUriParser, IdUriParser } from './links/UriParser'
import { ColorBrushParser, GradientStopParser, ImageBrushParser } from './values/brushParsers'
import { LinearGradientBrushParser, RadialGradientBrushSaveInfoParser } from './values/brushParsers'
import { DashStyleSaveInfoParser } from './values/DashStyleSaveInfoParser'
import { CustomGeometrySaveInfoParser, PresetGeometrySaveInfoParser } from './values/geometryParsers'
import { MatrixParser, PointParser, RectParser, SizeParser, ThicknessSaveInfoParser } from './values/numberTexts'
import { TimeSpanParser } from './values/TimeSpanParser'

/** The parsers that every part of a courseware may need. */
export const saveInfos: SaveInfoParserClass[] = [
  HttpUriParser,
  BlobUriParser,
  IdUriParser,
  AppUriParser,
  ColorBrushParser,
  PointParser,
  SizeParser,
  MatrixParser,
  RectParser,
  TimeSpanParser,
  ImageBrushParser,
  LinearGradientBrushParser,
  RadialGradientBrushSaveInfoParser,
  ThicknessSaveInfoParser,
  DashStyleSaveInfoParser,
  GradientStopParser,
  PresetGeometrySaveInfoParser,
  CustomGeometrySaveInfoParser,
]
