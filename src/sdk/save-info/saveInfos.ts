import type { SaveInfoParserClass } from '../kernel/ids/ISaveInfoService'
import { BoardSaveInfoParser } from './document/BoardSaveInfoParser'
import { ReferenceSaveInfoParser, RelationShipSaveInfoParser } from './document/referenceParsers'
import { SlideSaveInfoParser } from './document/SlideSaveInfoParser'
import { DropShadowParser, GlowParser, MirrorParser } from './elements/elementEffectParsers'
import { PerspectiveShadowParser, ReflectionParser } from './elements/elementEffectParsers'
import { AppUriParser, BlobUriParser, HttpUriParser, IdUriParser } from './links/UriParser'
import { FontFamilyParser } from './text/FontFamilyParser'
import { ElementRootCharSaveInfoParser } from './text/formulaCharacters'
import { RichTextSaveInfoParser } from './text/RichTextSaveInfoParser'
import { textEffectParsers } from './text/textEffectParsers'
import { LineSaveInfoParser, TextLineSaveInfoParser } from './text/TextLineSaveInfoParser'
import { AutoNumberSaveInfoParser, TextMarkerSaveInfoParser } from './text/textMarkerParsers'
import { TextRunSaveInfoParser } from './text/TextRunSaveInfoParser'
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
  BoardSaveInfoParser,
  SlideSaveInfoParser,
  DropShadowParser,
  PerspectiveShadowParser,
  ReflectionParser,
  ThicknessSaveInfoParser,
  ReferenceSaveInfoParser,
  RelationShipSaveInfoParser,
  MirrorParser,
  DashStyleSaveInfoParser,
  GradientStopParser,
  PresetGeometrySaveInfoParser,
  CustomGeometrySaveInfoParser,
  GlowParser,
  TextRunSaveInfoParser,
  FontFamilyParser,
  TextMarkerSaveInfoParser,
  AutoNumberSaveInfoParser,
  TextLineSaveInfoParser,
  RichTextSaveInfoParser,
  LineSaveInfoParser,
  ...Object.values(textEffectParsers),
  ElementRootCharSaveInfoParser,
]
