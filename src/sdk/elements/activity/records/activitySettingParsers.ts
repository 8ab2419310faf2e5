/*
 * Reads and writes the look of an activity: the setting, its resources, and the players, pictures
 * and timings that they use. Each parser is a stored name with a table of field readers, and
 * tables refer to one another, so that reading a setting reads its resources, and those read their
 * contents and players. Settings and resources also collect extensions from the children beside
 * their fields. The setting alone handles the names that wrap its resources.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { parseArraySafely, parseEnum } from '../../../save-info/conversions'
import { ExtensionsSaveInfoParser } from '../../../save-info/ExtensionsSaveInfoParser'
import {
  anyKind,
  FieldsParser,
  listOf,
  listOfAnyKind,
  member,
  nested,
  number,
  readFields,
  text,
  type FieldReaders,
} from '../../../save-info/FieldsParser'
import { UriParser } from '../../../save-info/links/UriParser'
import { FontFamilyParser } from '../../../save-info/text/FontFamilyParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { HorizontalAlignment, VerticalAlignment } from '../../../save-info/values/enums'
import { ActivityResourceType, ActivityType } from '../kinds/activityKinds'

const link = nested(UriParser)

// Players and animations

export class ActivityResourceItemExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'ActivityResourceItemExtension'
  protected static fields = { index: number(0), source: link, path: text }
}

/**
 * The index falls back to 1 here, while the pictures in lists fall back to 0.
 */
class HeadImageSaveInfoParser extends FieldsParser {
  static saveName = 'HeadImage'
  protected static fields = { index: number(1), path: text, source: link }
}

class JudgeBeAttackedResourceSaveInfoParser extends FieldsParser {
  static saveName = 'JudgeBeAttackedResource'
  protected static fields = { index: number(0), source: link, path: text, type: text }
}

/**
 * One reader serves the lists of the players and those of the choice resources, so a change to it
 * reaches both.
 */
const pictures = listOf(ActivityResourceItemExtensionSaveInfoParser)

/**
 * Used for the player of a resource and for the one of an activity item. The pictures of being
 * attacked need a parser of their own because they carry a type and are stored under another name.
 */
export class JudgeRoleSaveInfoParser extends FieldsParser {
  static saveName = 'JudgeRole'
  protected static fields = {
    name: text,
    headImage: nested(HeadImageSaveInfoParser),
    runResources: pictures,
    winResources: pictures,
    lostResources: pictures,
    attackResources: pictures,
    beAttackedResources: listOf(JudgeBeAttackedResourceSaveInfoParser),
  }
}

/**
 * The entries may be of different kinds, each told by the name that wraps it, so a player can
 * stand in either list.
 */
export class JudgeResourcesExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'JudgeResourcesExtension'
  protected static fields = { runWayResources: listOfAnyKind, topicBoardResources: listOfAnyKind }
}

/**
 * The two animations that follow share this table and differ only in their stored name. A field
 * added here appears in both.
 */
const playFields: FieldReaders = {
  deuceDuration: number(0),
  deuceRepeat: number(0),
  interplayDuration: number(0),
  interplayRepeat: number(0),
  movePixel: number(0),
  play1AttackedDuration: number(0),
  play1AttackedRepeat: number(0),
  play1AttackingDuration: number(0),
  play1AttackingRepeat: number(0),
  play2AttackedDuration: number(0),
  play2AttackedRepeat: number(0),
  play2AttackingDuration: number(0),
  play2AttackingRepeat: number(0),
}

export class PlayingAnimationSaveInfoParser extends FieldsParser {
  static saveName = 'PlayingAnimation'
  protected static fields = playFields
}

export class PlayedAnimationSaveInfoParser extends FieldsParser {
  static saveName = 'PlayedAnimation'
  protected static fields = playFields
}

export class QuestionedAnimationSaveInfoParser extends FieldsParser {
  static saveName = 'QuestionedAnimation'
  protected static fields = {
    deuceDuration: number(0),
    deuceRepeat: number(0),
    movePixel: number(0),
    play1AdvantageDuration: number(0),
    play1AdvantageRepeat: number(0),
    play2AdvantageDuration: number(0),
    play2AdvantageRepeat: number(0),
  }
}

/**
 * Makes a reader for a part that must be there. With PlayedAnimationSaveInfoParser and nothing
 * stored, it throws "The resources of the choice have no PlayedAnimation." instead of leaving the
 * field empty.
 */
const timings = (parser: typeof FieldsParser) => (stored: unknown, options: ParseOptions) => {
  if (!stored) throw new Error(`The resources of the choice have no ${parser.saveName}.`)
  return parser.parse(stored as StoredNode, options)
}

/**
 * The three animations are required, and reading fails if one of them is absent.
 */
export class ChoiceResourcesExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'ChoiceResourcesExtension'
  protected static fields = {
    backgroundResources: pictures,
    play1Resources: pictures,
    play2Resources: pictures,
    playedDefaultResources: pictures,
    playedInterplayResources: pictures,
    playedPlay1AttackedResources: pictures,
    playedPlay1AttackingResources: pictures,
    playedPlay2AttackedResources: pictures,
    playedPlay2AttackingResources: pictures,
    playingDefaultResources: pictures,
    playingInterplayResources: pictures,
    playingPlay1AttackedResources: pictures,
    playingPlay1AttackingResources: pictures,
    playingPlay2AttackedResources: pictures,
    playingPlay2AttackingResources: pictures,
    playedAnimation: timings(PlayedAnimationSaveInfoParser),
    playingAnimation: timings(PlayingAnimationSaveInfoParser),
    questionedAnimation: timings(QuestionedAnimationSaveInfoParser),
  }
}

// The setting

export class ActivityResourceContentSaveInfoParser extends FieldsParser {
  static saveName = 'ActivityResourceContent'
  /**
   * The size falls back to 1 and the offsets to 0. The alignments have no fallback here, unlike
   * that of an activity item, which becomes Center.
   */
  protected static fields = {
    fontSize: number(1),
    foreground: anyKind,
    fontFamily: nested(FontFamilyParser),
    stroke: anyKind,
    verticalAlignment: member(VerticalAlignment),
    horizontalAlignment: member(HorizontalAlignment),
    verticalOffset: number(0),
    horizontalOffset: number(0),
  }
}

class HotspotInfoSaveInfoParser extends FieldsParser {
  static saveName = 'HotspotInfo'
  protected static fields = { relativeOffset: number(0) }
}

/** Children beside the fields become extensions where they have a parser. */
class ExtensibleParser extends FieldsParser {
  /**
   * The fields and the name come from the subclass through "this". The record starts with an empty
   * list of extensions, and the fields are read first, because the extensions parser then works on
   * that same record and its result is not used. No node gives undefined.
   */
  static parse(node: StoredNode | undefined, options: ParseOptions = {}) {
    if (!node) return undefined
    const record = readFields(node, this.fields, options, { _type: this.saveName, extensions: [] })
    ExtensionsSaveInfoParser.parse(node, record, { options })
    return record
  }

  /**
   * The fields are written first, and the extensions are then worked into that result.
   */
  static deparse(record: SaveRecord, options?: ParseOptions): StoredNode {
    return ExtensionsSaveInfoParser.deparse(super.deparse(record, options))
  }
}

/**
 * A resource has extensions of its own, separate from those of the setting that holds it.
 */
export class ActivityResourceItemSaveInfoParser extends ExtensibleParser {
  static saveName = 'ActivityResourceItem'
  protected static fields = {
    id: text,
    // Some files have the name misspelt.
    type: (stored: unknown) => parseEnum(ActivityResourceType, stored === 'Backgroud' ? 'Background' : stored),
    content: nested(ActivityResourceContentSaveInfoParser),
    source: link,
    path: text,
    fill: anyKind,
    stroke: anyKind,
    hotspotInfo: nested(HotspotInfoSaveInfoParser),
    judgeRole: nested(JudgeRoleSaveInfoParser),
  }
}

/** The name under which resources are stored depends on the kind of the activity. */
export class ActivitySettingSaveInfoParser extends ExtensibleParser {
  static saveName = 'ActivitySetting'
  protected static fields = {
    id: text,
    index: number(0),
    key: text,
    thumbnail: text,
    // Accepts either wrapper whatever the key says: { Resource: r } fills SuperClassifyResource by
    // default, and { SuperClassifyResource: r } is taken directly. If an entry had both,
    // SuperClassifyResource would win.
    resources: (stored: unknown, options: ParseOptions) =>
      parseArraySafely(stored, ({ Resource, SuperClassifyResource = Resource }: StoredNode) =>
        ActivityResourceItemSaveInfoParser.parse(SuperClassifyResource as StoredNode, options),
      ),
    name: text,
  }

  /**
   * The inherited method wraps each resource in ActivityResourceItem, the name of its parser. That
   * wrapper is replaced by the one for the kind of activity: with the key SuperClassify, {
   * ActivityResourceItem: r } becomes { SuperClassifyResource: r }, and with other keys {
   * Resource: r }. A setting without resources is returned unchanged.
   */
  static deparse(setting: SaveRecord, options?: ParseOptions): StoredNode {
    const written = super.deparse(setting, options)
    const resources = written.Resources as StoredNode[] | undefined
    if (!resources) return written
    const name = setting.key === ActivityType.SUPERCLASSIFY ? 'SuperClassifyResource' : 'Resource'
    return { ...written, Resources: resources.map((item) => ({ [name]: item.ActivityResourceItem })) }
  }
}
