/*
 * Reads a {Slide: form} node into a record and writes it back. Plain fields go through the readers
 * below, elements through their own parser, and what is left becomes extensions or unknown fields.
 * Reading first starts the table of links, then fills the record, and sorts the leftovers last.
 * Writing works on a slide whose duration is a plain number and keeps going when the background
 * can't be written.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementsSaveInfoParser } from '../elements/ElementsSaveInfoParser'
import { ExtensionsSaveInfoParser } from '../ExtensionsSaveInfoParser'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
  optional_stringArray,
  required_number,
  required_string,
} from '../fieldSchemas'
import { anyKind, boolean, nested, number, readFields, text, type FieldReaders } from '../FieldsParser'
import { textItems } from '../conversions'
import { SaveInfoParser } from '../SaveInfoParser'
import { assertParseService, unwrittenNode, writeUnread, type StoredNode } from '../unknownFields'
import type { TimeSpan } from '../values/TimeSpanParser'
import { SlideNoteSaveInfoParser } from './SlideNoteSaveInfoParser'
import { ThemeSaveInfoParser } from './ThemeSaveInfoParser'

/**
 * Each key is looked up under its PascalCase name, so slideNote comes from SlideNote. A missing
 * Width stays undefined, while a missing Duration becomes 0, which deparse leaves out again.
 */
const fields: FieldReaders = {
  background: anyKind,
  id: text,
  slideName: text,
  width: number(),
  height: number(),
  keepIndependentSize: boolean,
  transitionKey: (stored) => stored ?? '',
  duration: number(0),
  themeForSlide: nested(ThemeSaveInfoParser),
  slideNote: nested(SlideNoteSaveInfoParser),
}

export class SlideSaveInfoParser extends SaveInfoParser {
  static saveName = 'Slide'

  static parse({ Slide: node }: { Slide: StoredNode }, options: ParseOptions = {}): SaveRecord {
    assertParseService(options.parseService)
    // Must run before anything is read: it may empty the table, and later that would wipe the
    // links already noted.
    startLinkTable(node.Id as string, options.parseService)

    const slide: SaveRecord = {
      _type: 'Slide',
      ...readFields(node, fields, options),
      elements: [],
      animationOrders: textItems(node.AnimationOrders),
      _unknownElements: [],
      extensions: [],
    }
    // Elements can be something other than a list. Then both empty lists stay, and
    // _isBackgroundAlone isn't set at all.
    if (Array.isArray(node.Elements) && node.Elements.length > 0) {
      const { elements, unknownElements } = ElementsSaveInfoParser.parse(node.Elements, options)!
      slide.elements = elements
      slide._unknownElements = unknownElements
      slide._isBackgroundAlone = elements.some(({ _isSpecialElement }) => _isSpecialElement)
    }
    // Comes last, when the slide has its own fields and an extensions list to push to.
    ExtensionsSaveInfoParser.parse(node, slide, { options, isInjectScope: true })
    return slide
  }

  static deparse(record: SaveRecord, options: ParseOptions = {}) {
    // Goes before the check, whose schema wants the duration as a number.
    const slide = this.fixDuration(record)
    this.validateInner(slide)

    const { background, animationOrders, transitionKey, duration, slideName } = slide
    // Elements that couldn't be read are written behind the others, so a mixed list doesn't keep
    // its stored order.
    const { elements, unknownElements } = ElementsSaveInfoParser.deparse(
      slide.elements ?? [],
      slide._unknownElements,
      options,
    )
    // Optional children are spread in only when there is a value: a duration of 0 gives no
    // Duration, but an empty list of animation orders counts as a value and is written. The
    // extensions come last, so one named like a child above would take its place.
    const node: StoredNode = {
      Id: slide.id,
      Width: slide.width,
      Height: slide.height,
      // Written "true" or "false", unlike all other booleans.
      KeepIndependentSize: slide.keepIndependentSize ?? false,
      ...(background && { Background: writeBackground(background, options) }),
      ThemeForSlide: super.deparse(slide.themeForSlide, options),
      SlideNote: super.deparse(slide.slideNote, options),
      ...(animationOrders && { AnimationOrders: animationOrders.map((id: string) => ({ Item: id })) }),
      ...(transitionKey && { TransitionKey: transitionKey }),
      ...(duration && { Duration: duration }),
      ...(slideName && { SlideName: slideName }),
      Elements: [...elements, ...unknownElements],
      ...this.deparseExtensions(slide.extensions, options),
    }
    return { Slide: writeUnread(node, slide, options.parseService) }
  }

  /** Editors may hand over a time span where the slide has plain ticks. */
  static fixDuration(slide: SaveRecord): SaveRecord {
    const duration = slide.duration as TimeSpan | number | undefined
    // A span with 7 ticks gives a shallow copy with duration 7, so the caller's record keeps its
    // span. A plain number gives back the same object.
    return typeof duration === 'object' && duration?.ticks ? { ...slide, duration: duration.ticks } : slide
  }

  static deparseExtensions(extensions: SaveRecord[] | undefined, options: ParseOptions): StoredNode {
    return ExtensionsSaveInfoParser.deparseExtensions(extensions, { options, isInjectScope: true })
  }

  static validate(slide: unknown) {
    slideSchema.parse(slide)
  }
}

function writeBackground(background: SaveRecord, options: ParseOptions): unknown {
  // Writing throws, for example, when the background's kind has no parser. That must not cost the
  // whole slide, so the caller is told through onUnwritten and a substitute node is written.
  try {
    return SaveInfoParser.deparseInner(background, options)
  } catch (error) {
    options.onUnwritten?.(background, error)
    return unwrittenNode()
  }
}

/** Links that the slide holds are noted in its own table, which the caller sees. */
function startLinkTable(slideId: string, parseService: NonNullable<ParseOptions['parseService']>) {
  // A table that is already set is kept with its links. A new one is set on the caller's own
  // service object and stays there, so a second slide read with the same service goes on with that
  // table.
  if (parseService.slideReferenceManager || !parseService.slidesReferenceManger) return
  parseService.slideReferenceManager = parseService.slidesReferenceManger.get(slideId)
  parseService.slideReferenceManager.clear()
}

/**
 * Strict for inner fields as well: one that is put on a slide, such as _isBackgroundAlone, must be
 * listed here, or writing reports it.
 */
const slideSchema = z.strictObject({
  _type: z.literal('Slide'),
  id: required_string,
  slideName: optional_string,
  width: required_number,
  height: required_number,
  keepIndependentSize: optional_boolean,
  background: optional_object,
  themeForSlide: optional_object,
  slideNote: optional_object,
  _unknownFields: optional_object,
  animationOrders: optional_stringArray,
  duration: optional_number,
  transitionKey: optional_string,
  elements: optional_objectArray,
  _unknownElements: optional_objectArray,
  extensions: optional_objectArray,
  _isBackgroundAlone: optional_boolean,
  _isUnread: optional_boolean,
})
