/*
 * Turns a stored picture node into a record and describes, through field tables, how its parts are
 * read. `PictureSaveInfoParser` joins the base element fields with the image fields, then adds
 * region, style and meta data, and finally hands the node over so that unread fields are kept. The
 * style nests the frame and the shape cropping, while a region is a single text of numbers wrapped
 * in its kind.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { parseArraySafely } from '../../save-info/conversions'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import {
  anyKind,
  FieldsParser,
  listOfAnyKind,
  member,
  nested,
  number,
  readFields,
  text,
  type FieldReaders,
} from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { keepUnread, type StoredNode } from '../../save-info/unknownFields'
import { ShapePathSaveInfoParser } from '../../save-info/values/geometryParsers'
import { NumberTextParser, SizeParser } from '../../save-info/values/numberTexts'
import { PictureStyleType } from './pictureRecords'

/** The two kinds share the field, so the text is written with its kind. */
class RegionParser extends NumberTextParser {
  static isSelfNamed = true

  /**
   * `this` is the subclass that the call came through, so a rectangle with left 10, top 20, height
   * 300 and width 400 becomes { Rectangle: '10,20,300,400' }.
   */
  static deparse(region: SaveRecord): never {
    return { [this.saveName]: super.deparse(region) } as never
  }
}

export class RectangleSaveInfoParser extends RegionParser {
  static saveName = 'Rectangle'
  // The file has the height before the width.
  protected static fields = { left: 0, top: 0, height: 0, width: 0 }
}

export class EllipseSaveInfoParser extends RegionParser {
  static saveName = 'Ellipse'
  protected static fields = { centerX: 0, centerY: 0, radiusX: 0, radiusY: 0 }
}

class PictureRahmenStyleParser extends FieldsParser {
  static saveName = 'PictureRahmenStyle'
  protected static fields = {
    rahmenStyle: text,
    imageRahmenWidthIndex: number(),
    lineRahmenThickness: number(),
    lineRahmenBrush: anyKind,
  }
}

class PictureCroppingWithShapeParser extends FieldsParser {
  static saveName = 'PictureCroppingWithShape'
  protected static fields = {
    thickness: number(0),
    lineType: text,
    foreground: anyKind,
    geometry: anyKind,
    shapePaths: (stored: unknown, options: ParseOptions) =>
      parseArraySafely(stored, (item: StoredNode) => ShapePathSaveInfoParser.parse(item, options)),
  }
}

export class PictureStyleSaveInfoParser extends FieldsParser {
  static saveName = 'PictureStyle'
  /**
   * A style without a type reads as 'None'.
   */
  protected static fields = {
    styleType: member(PictureStyleType, PictureStyleType.None),
    picturePresetStyle: text,
    pictureRahmenStyle: nested(PictureRahmenStyleParser),
    effects: listOfAnyKind,
    pictureCroppingWithShape: nested(PictureCroppingWithShapeParser),
  }
}

class MetaDataParser extends FieldsParser {
  static saveName = 'MetaData'
  protected static fields = { pictureSize: nested(SizeParser), fileSize: number() }
}

const imageFields: FieldReaders = { source: nested(UriParser), alpha: number(), pictureName: text }
/**
 * Kept apart from `imageFields` because only these are read inside the `try`; an error in
 * `imageFields` leaves `parse` instead.
 */
const lookFields: FieldReaders = {
  displayRegion: anyKind,
  style: nested(PictureStyleSaveInfoParser),
  metaData: nested(MetaDataParser),
}

export class PictureSaveInfoParser extends ElementSaveInfoParser {
  static saveName = 'Picture'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const picture = { ...this.parseBase(node, options), ...readFields(node, imageFields, options), _type: 'Picture' }
    try {
      // Fills `picture` in place rather than returning a new record, so what was read before an
      // error is still there afterwards.
      readFields(node, lookFields, options, picture)
    } catch {
      // The fields from here on count as unread, so the file keeps them.
    }
    // Must come after both reads, whether or not the second one failed, as it needs the finished
    // record to tell what is unread.
    return keepUnread(node, picture, options.parseService)
  }
}
