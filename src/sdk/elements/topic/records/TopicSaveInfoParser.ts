/*
 * Reads and writes the save record of a mind map with its nested nodes, summaries, relation lines,
 * skins and media. Each class lists its fields with a reader for each, and nested records are
 * reached through the readers of their parents. TopicParser adds the steps that concern the whole
 * map: reading settles the skin first and the node ids last, and writing clears up shared ids
 * before the fields are written. Media are kept out of the ordinary writing of fields and added
 * afterwards.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { parseArraySafely } from '../../../save-info/conversions'
import { ElementSaveInfoParser } from '../../../save-info/elements/ElementSaveInfoParser'
import { ElementsSaveInfoParser } from '../../../save-info/elements/ElementsSaveInfoParser'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../../save-info/fieldSchemas'
import {
  anyKind,
  boolean,
  FieldsParser,
  listOf,
  nested,
  number,
  text,
  type FieldReaders,
} from '../../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../../save-info/text/RichTextSaveInfoParser'
import { isKeyedNode, type StoredNode } from '../../../save-info/unknownFields'
import { PointParser } from '../../../save-info/values/numberTexts'
import { elementParser } from '../../elementParser'
import { readNodeIds, withClearNodeIds } from './sharedNodeIds'
import { skinColors } from './topicRecords'

class TopicSkinParser extends FieldsParser {
  static saveName = 'Skin'
  /**
   * The colour fields come from skinColors, so a colour added to that list is read here as well.
   */
  protected static fields = { ...Object.fromEntries(skinColors.map((color) => [color, anyKind])), skinType: text }
}

/**
 * The same fields are kept under a second name, so a change to the skin's fields reaches both.
 */
class TopicSkinInfoParser extends TopicSkinParser {
  static saveName = 'SkinInfo'
}

class NodeStyleParser extends FieldsParser {
  static saveName = 'NodeStyle'
  protected static fields = { fill: anyKind, stroke: anyKind }
}

class NodeStyleInfoParser extends NodeStyleParser {
  static saveName = 'NodeStyleInfo'
}

/**
 * A missing title becomes null without the rich text parser being called.
 */
const title: FieldReaders[string] = (stored, options) =>
  stored ? RichTextSaveInfoParser.parse(stored as StoredNode, options) : null

/**
 * When there is nothing to read, the result is an empty list, so the contents of a parsed node can
 * be looped over without a check.
 */
const media: FieldReaders[string] = (stored, options) =>
  ElementsSaveInfoParser.parse(stored as StoredNode[] | undefined, options)?.elements ?? []

/** Media are elements of types of their own, which know best how to write them. */
function writeMedia({ contents }: SaveRecord, options?: ParseOptions): StoredNode {
  // Absent contents compare as undefined > 0, which is false, so they are left out of the file
  // just like empty ones.
  return contents?.length > 0 ? { Contents: ElementsSaveInfoParser.deparse(contents, [], options).elements } : {}
}

const sizes: FieldReaders = {
  contentWidth: number(100),
  contentHeight: number(100),
  actualContentWidth: number(100),
  actualContentHeight: number(100),
}

class MediaHolderParser extends FieldsParser {
  static saveName = 'Node'

  /**
   * The contents are blanked before the general writing and spread in last, so what writeMedia
   * returns is what ends up in the file.
   */
  static deparse(node: SaveRecord, options?: ParseOptions): StoredNode {
    return { ...super.deparse({ ...node, contents: undefined }, options), ...writeMedia(node, options) }
  }
}

class NodeParser extends MediaHolderParser {
  protected static fields: FieldReaders = {
    nodeId: text,
    title,
    // Nodes nest to any depth, so the reader refers to its own class. Children are read as plain
    // nodes even below a NodeSaveInfoParser.
    children: (stored, options) => listOf(NodeParser)(stored, options),
    contents: media,
    expanded: boolean,
    isSubHide: boolean,
    erasable: boolean,
    nodeLink: text,
    nodeStyle: nested(NodeStyleParser),
    nodeStyleInfo: nested(NodeStyleInfoParser),
    location: nested(PointParser),
    parentRootPoint: nested(PointParser),
    ...sizes,
  }

  /** The second copy of the colours follows the first. */
  static parse(node: StoredNode, options?: ParseOptions) {
    // A NodeStyleInfo that the file has of its own is replaced, even if it differs from NodeStyle.
    return super.parse(isKeyedNode(node) ? { ...node, NodeStyleInfo: node.NodeStyle } : node, options)
  }
}

/** Labels and summaries are also found without their kind. */
const nodeIn = (stored: StoredNode) => (isKeyedNode(stored.Node) ? stored.Node : stored)

class NodeSaveInfoParser extends NodeParser {
  static saveName = 'NodeSaveInfo'

  /**
   * A node wrapped under the key Node is unwrapped first, and one stored directly is passed on as
   * it is.
   */
  static parse(stored: StoredNode, options?: ParseOptions) {
    return super.parse(nodeIn(stored), options)
  }
}

/**
 * What a summary covers is held as references: an id with flags and sizes, but no title or
 * children. The id has to match that of a real node, which is why giveOwnNodeIds renames these
 * along with the nodes.
 */
class SummaryRefParser extends FieldsParser {
  static saveName = 'Node'
  protected static fields = { nodeId: text, expanded: boolean, erasable: boolean, ...sizes }
}

class SummaryNodeParser extends MediaHolderParser {
  protected static fields = {
    nodeId: text,
    title,
    children: listOf(SummaryRefParser),
    contents: media,
    nodeLink: text,
    nodeStyle: nested(NodeStyleParser),
    nodeStyleInfo: nested(NodeStyleParser),
    expanded: boolean,
    erasable: boolean,
    ...sizes,
  }
}

class RelationBranchParser extends FieldsParser {
  static saveName = 'RelationBranch'
  protected static fields: FieldReaders = {
    // Each point is wrapped in an object under the key Point, which is taken off before parsing.
    points: (stored) => parseArraySafely(stored, ({ Point }: StoredNode) => PointParser.parse(Point as string)),
  }
}

class RelationNodeParser extends FieldsParser {
  static saveName = 'RelationNode'
  protected static fields: FieldReaders = {
    nodeSaveInfo: nested(NodeSaveInfoParser),
    relationBranch: nested(RelationBranchParser),
    // The ids of the boxes that the line joins, each wrapped under the key Item.
    relationals: (stored) => parseArraySafely(stored, ({ Item }: StoredNode) => Item),
  }

  /** Nothing for a line without its label or its curve of four points, which can't be drawn. */
  static parse(node: StoredNode | undefined, options?: ParseOptions) {
    const relation = super.parse(node, options)
    // A missing branch or list of points ends up as undefined >= 4, which is false, so it is
    // turned down like a list that is too short.
    return relation?.nodeSaveInfo && relation.relationBranch?.points?.length >= 4 ? relation : undefined
  }
}

/**
 * A strict object refuses keys that it doesn't name, so a new field of the map has to be added
 * here as well as to the readers. The field _sharedNodeIds is listed because readNodeIds leaves it
 * on the parsed map.
 */
const topicSchema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('Topic'),
  _sharedNodeIds: optional_object,
  skin: optional_object,
  skinInfo: optional_object,
  title: optional_object,
  type: optional_string,
  branchType: optional_string,
  expandBehavior: optional_string,
  nodeLink: optional_string,
  relationalId: optional_string,
  nodeStyle: optional_object,
  nodeStyleInfo: optional_object,
  children: optional_objectArray,
  contents: optional_objectArray,
  summarizeNodes: optional_objectArray,
  relationNodes: optional_objectArray,
  contentWidth: optional_number,
  contentHeight: optional_number,
  rightSubHide: optional_boolean,
  isSymmetry: optional_boolean,
  erasable: optional_boolean,
  expanded: optional_boolean,
  isSubHide: optional_boolean,
})

const FieldsOfTopic = elementParser('Topic', {
  title,
  type: text,
  skin: nested(TopicSkinParser),
  skinInfo: nested(TopicSkinInfoParser),
  children: listOf(NodeParser),
  // Summaries may be wrapped under the key Node, so each item is unwrapped before its parser sees
  // it.
  summarizeNodes: (stored, options) =>
    parseArraySafely(stored, (item: StoredNode) => SummaryNodeParser.parse(nodeIn(item), options)),
  relationNodes: listOf(RelationNodeParser),
  contents: media,
  contentWidth: number(100),
  contentHeight: number(100),
  expandBehavior: text,
  nodeLink: text,
  relationalId: text,
  branchType: text,
  rightSubHide: boolean,
  isSymmetry: boolean,
  erasable: boolean,
  nodeStyle: nested(NodeStyleParser),
  nodeStyleInfo: nested(NodeStyleInfoParser),
})

class TopicParser extends FieldsOfTopic {
  static parse(node: StoredNode, options?: ParseOptions) {
    // SkinInfo wins where both are stored, and whichever is found is then read into both fields. A
    // map with just one of them therefore still gets both.
    const skin = node.SkinInfo || node.Skin
    if (!skin) throw new Error('The mind map is stored without its skin.')
    const map = super.parse({ ...node, Skin: skin, SkinInfo: skin }, options)
    // This has to follow the parsing, since it walks the parsed children, summaries and relation
    // lines. It renames their boxes in place and notes on the map what is needed to write the ids
    // back.
    readNodeIds(map)
    return map
  }

  static deparse(map: SaveRecord, options?: ParseOptions): StoredNode {
    // Ids are cleared on a copy, so the map in use keeps its own. The media can come from the
    // original, because the renaming doesn't touch the contents.
    return {
      ...super.deparse({ ...withClearNodeIds(map), contents: undefined }, options),
      ...writeMedia(map, options),
    }
  }

  static validate(map: unknown) {
    // The result isn't used: a map that doesn't fit the schema makes this throw.
    topicSchema.parse(map)
  }
}

/** Those whose records are written in a way of their own. All kinds of nodes are written alike. */
export const TopicSaveInfoParser = [TopicParser, NodeParser, NodeSaveInfoParser]
