/*
 * Turns the stored nodes of a geometry element into records and supplies defaults where a value is
 * missing. Each record kind has a parser class whose field table maps a field to its reader, and
 * the element's parser nests the others through lists. An element that ends up without figures is
 * refused with an error.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { colorBrushCreator } from '../../../model/brushes'
import { parseArraySafely } from '../../../save-info/conversions'
import { anyKind, boolean, FieldsParser, listOf, member, nested, number } from '../../../save-info/FieldsParser'
import { BorderType } from '../../../save-info/text/enums'
import { RichTextSaveInfoParser } from '../../../save-info/text/RichTextSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { ELineType } from '../../../save-info/values/enums'
import { PointParser } from '../../../save-info/values/numberTexts'
import { elementParser } from '../../elementParser'
import { GeometrySegmentType, GeometryType } from './geometryRecords'

/** What lacks its point belongs to none of a figure. */
const point = (stored: unknown) => PointParser.parse(stored as string) ?? { _type: 'Point', x: 0, y: 1 }
/**
 * Each item is a node that wraps its coordinates in a Point field. Unlike the single-point reader
 * above, this one puts no substitute in place of an item that gives no point.
 */
const points = (stored: unknown) =>
  parseArraySafely(stored, (item: StoredNode) => PointParser.parse(item.Point as string))
/**
 * Strokes and paints share this fallback: when no brush comes back, the colour is opaque black.
 */
const brush = (stored: unknown, options: ParseOptions) => anyKind(stored, options) ?? colorBrushCreator('rgba(0,0,0,1)')

class GeometrySaveInfoParser extends FieldsParser {
  static saveName = 'Geometry'
  /**
   * newSegmentType is the one member here declared without a default. The views fall back to
   * segmentType only when it is undefined, so a default would override the older field in every
   * figure.
   */
  protected static fields = {
    type: member(GeometryType, GeometryType.Polygon),
    points,
    stroke: brush,
    strokeThickness: number(2),
    lineType: member(ELineType, ELineType.Normal),
    segmentType: member(GeometrySegmentType, GeometrySegmentType.Line),
    newSegmentType: member(GeometrySegmentType),
    angleOfEllipse: number(0),
  }
}

/**
 * An angle whose vertex is missing lands at (0, 1). Angles are matched to vertices by exact
 * coordinates, so it shows no value unless a vertex lies right there.
 */
class AngleSaveInfoParser extends FieldsParser {
  static saveName = 'Angle'
  protected static fields = { angle: number(0), curPoint: point, prePoint: point, nextPoint: point }
}

/**
 * Has to stand before the label's parser: static fields are evaluated as soon as their class is
 * defined, and a class declared further down can't be used yet at that moment. The same holds for
 * the lists in the element's parser.
 */
class MarkTextSaveInfoParser extends FieldsParser {
  static saveName = 'MarkText'
  protected static fields = {
    richText: nested(RichTextSaveInfoParser),
    x: number(0),
    y: number(0),
    width: number(0),
    height: number(0),
    rotation: number(0),
    isLocked: boolean,
    canClone: boolean,
    hasMask: boolean,
    borderThickness: number(0),
    borderType: member(BorderType),
  }
}

class MarkSaveInfoParser extends FieldsParser {
  static saveName = 'Mark'
  protected static fields = { markPosition: point, markText: nested(MarkTextSaveInfoParser) }
}

class PaintSaveInfoParser extends FieldsParser {
  static saveName = 'Paint'
  protected static fields = { paintBrush: brush, paintPoint: point }
}

class GeometryElementSaveInfoParser extends elementParser('GeometryElement', {
  geometries: listOf(GeometrySaveInfoParser),
  angles: listOf(AngleSaveInfoParser),
  marks: listOf(MarkSaveInfoParser),
  paints: listOf(PaintSaveInfoParser),
}) {
  /** What holds no figure can't be shown; the courseware keeps it as it is. */
  static parse(node: StoredNode, options?: ParseOptions) {
    const element = super.parse(node, options)
    // The check counts the parsed figures, so it has to come after the base parser has built the
    // list.
    if ((element as SaveRecord).geometries.length === 0) throw new Error('The geometry element has no figure.')
    return element
  }
}

export const geometryElementParsers = [
  GeometryElementSaveInfoParser,
  GeometrySaveInfoParser,
  AngleSaveInfoParser,
  MarkSaveInfoParser,
  MarkTextSaveInfoParser,
  PaintSaveInfoParser,
]
