/*
 * Works out the formatting values a toolbar shows for the caret or the selection. An editable text
 * with an empty selection answers from the current properties of the property manager. Otherwise a
 * range of paragraphs and a range of chars are cut out of the lists of property indexes, and the
 * distinct indexes are looked up in their tables. Reader functions then take one field at a time
 * from the properties found, and `read` stores the shared value or a marker for mixed ones.
 */
import type { DocumentManager } from './DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { GetParagraphIndexBySegment } from '../text/paragraphIndexes'
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { RunProperty } from '../values/RunProperty'
import type { EffectArgs } from '../values/textEffects'
import { FeedbackProperty } from './FeedbackProperty'

/**
 * Ties the result of a reader to the type of the field it fills, so a wrong name or type does not
 * compile.
 */
type Readers<Source> = { readonly [Field in keyof FeedbackProperty]?: (source: Source) => FeedbackProperty[Field] }

const paragraphReaders: Readers<ParagraphProperty> = {
  LineSpacing: (paragraph) => paragraph.LineSpacing,
  TextHorizontalAlignment: (paragraph) => paragraph.TextAlignment,
  ParagraphBefore: (paragraph) => paragraph.ParagraphBefore,
  ParagraphAfter: (paragraph) => paragraph.ParagraphAfter,
  MarkerStyle: (paragraph) => SaveInfoConverter.ToMarkerStyle(paragraph.MarkerProperty),
}

/**
 * Built while the module loads, so `readForeground` has to stay a hoisted function declaration: a
 * `const` further down would not be initialised yet.
 */
const runReaders: Readers<RunProperty> = {
  FontSize: (run) => run.FontSize,
  FontFamily: (run) => run.FontFamily,
  FontWeight: (run) => run.FontWeight,
  FontVariants: (run) => run.FontVariants,
  FontStyle: (run) => run.FontStyle,
  Foreground: readForeground,
  Underline: (run) => run.Underline,
  Opacity: (run) => run.Opacity,
  TextEffects: (run) => run.EffectsArgs,
  ShadowAngle: (run) => findEffect(run, 'Shadow')?.ShadowDirection,
  // The shadow's own value wins, and a perspective effect fills in when there is none. `??` lets a
  // blur of 0 count as a value.
  ShadowBlur: (run) => findEffect(run, 'Shadow')?.ShadowBlur ?? findEffect(run, 'Perspective')?.PerspectiveBlur,
  ShadowOffset: (run) => findEffect(run, 'Shadow')?.ShadowDistance,
  ShadowOpacity: (run) =>
    findEffect(run, 'Shadow')?.ShadowOpacity ?? findEffect(run, 'Perspective')?.PerspectiveOpacity,
  ReflectionOpacity: (run) => findEffect(run, 'Reflection')?.ReflectionOpacity,
  ReflectionOffset: (run) => findEffect(run, 'Reflection')?.ReflectionDistance,
  ReflectionDepth: (run) => findEffect(run, 'Reflection')?.ReflectionDepth,
  ShadowBrush: (run) => findEffect(run, 'Shadow')?.ShadowBrush ?? findEffect(run, 'Perspective')?.PerspectiveBrush,
}

/** What stands for values that differ. The other fields say null. */
const mixedValues: Partial<FeedbackProperty> = {
  FontWeight: 'Normal',
  FontVariants: 'Normal',
  FontStyle: 'Normal',
  Underline: 'None',
}

/** Answers toolbars: how is the text formatted that is selected, or that will be typed next? */
export class FeedbackOperator {
  private readonly renderManager: RenderManager
  private readonly documentManager: DocumentManager

  constructor(renderManager: RenderManager, documentManager: DocumentManager) {
    this.renderManager = renderManager
    this.documentManager = documentManager
  }

  /** A text that is not being edited answers for all of it. */
  GetFeedbackProperty(): FeedbackProperty {
    const feedback = new FeedbackProperty()
    // Without paragraphs in the render manager even the two document settings below stay
    // undefined.
    if (!this.renderManager.Paragraphs.any()) return feedback

    const { IsEditable, Selection, PropertyManager, TextVerticalAlignment, ArrangingType } = this.documentManager
    if (IsEditable && Selection.IsEmpty) {
      feedback.SetParagraphProperty(PropertyManager.CurrentParagraphProperty)
      feedback.SetRunProperty(PropertyManager.CurrentRunProperty)
    } else {
      // A text that is not editable comes here whatever its selection: the offset methods check
      // `IsEditable` themselves and then span the whole text.
      this.GetParagraphPropertyFeedback(feedback)
      this.GetRunPropertyFeedback(feedback)
    }
    feedback.TextVerticalAlignment = TextVerticalAlignment
    feedback.ArrangingType = ArrangingType
    return feedback
  }

  GetParagraphPropertyFeedback(feedback: FeedbackProperty): FeedbackProperty {
    const { paragraphFrontOffset, paragraphBackOffset } = this.GetParagraphFrontOffset()
    const { ParagraphProperties, ParagraphPropDic } = this.documentManager.PropertyManager
    const indexes = ParagraphProperties.asArray().slice(paragraphFrontOffset, paragraphBackOffset + 1)
    return read(feedback, paragraphReaders, distinct(indexes, ParagraphPropDic))
  }

  GetRunPropertyFeedback(feedback: FeedbackProperty): FeedbackProperty {
    const { runFrontOffset, runBackOffset } = this.GetRunOffset()
    const { PropertyManager } = this.documentManager
    // Caret offset n lies behind char n, and `slice` leaves out its end. Front 1 and back 4 give
    // slice(2, 5), the chars 2, 3 and 4.
    const indexes = PropertyManager.RunProperties.asArray().slice(runFrontOffset + 1, runBackOffset + 1)
    const runs = distinct(indexes, PropertyManager.RunPropDic)
    // A range without chars, such as that of an empty text, yields no runs. One property is then
    // fetched by offset, so that the readers still have a source.
    return read(feedback, runReaders, runs.length ? runs : [PropertyManager.GetRunProperty(runBackOffset)])
  }

  /** Indexes of the first and the last paragraph. One that the selection ends right before is among them. */
  GetParagraphFrontOffset() {
    const { IsEditable, Selection, CharsManager } = this.documentManager
    if (!IsEditable) {
      return { paragraphFrontOffset: 0, paragraphBackOffset: CharsManager.ParagraphTree.ParagraphCount - 1 }
    }
    const indexes = GetParagraphIndexBySegment(CharsManager, Selection.ToSegment())
    return { paragraphFrontOffset: indexes[0], paragraphBackOffset: indexes.at(-1)! }
  }

  /** Carets before the first and behind the last char. */
  GetRunOffset() {
    const { IsEditable, Selection, CharsManager } = this.documentManager
    // -1 is the caret before char 0: 5 chars give -1 and 4, which become slice(0, 5).
    if (!IsEditable) return { runFrontOffset: -1, runBackOffset: CharsManager.CharCount - 1 }
    return { runFrontOffset: Selection.FrontOffset.Offset, runBackOffset: Selection.BehindOffset.Offset }
  }
}

/** Each formatting once, however many chars have it. */
function distinct<Property>(indexes: number[], table: { get(index: number): Property }): Property[] {
  // A Set keeps the order of first appearance: [3, 3, 5, 3] becomes [3, 5]. Different indexes may
  // still hold equal values, which `read` finds out field by field.
  return [...new Set(indexes)].map((index) => table.get(index))
}

function read<Source>(feedback: FeedbackProperty, readers: Readers<Source>, sources: Source[]): FeedbackProperty {
  for (const [field, readField] of Object.entries(readers)) {
    const [value, ...others] = sources.map(readField as (source: Source) => unknown)
    const mixed = mixedValues[field as keyof FeedbackProperty] ?? null
    // A single source has no others, and `every` is true for an empty list, so its value is taken
    // as it is. Sizes 12, 12 and 14 give null, weights that differ give 'Normal'. An effect that
    // only some runs have also counts as a difference, since undefined does not equal a number.
    Object.assign(feedback, { [field]: others.every((other) => isSame(other, value)) ? value : mixed })
  }
  return feedback
}

function isSame(first: unknown, second: unknown): boolean {
  // Objects with an `Equals` method may match without being the same object. For numbers, strings,
  // null and undefined the optional calls end in undefined, which `!!` turns into false.
  return first === second || !!(first as { Equals?(other: unknown): boolean } | null)?.Equals?.(second)
}

function findEffect<Type extends EffectArgs['Type']>({ EffectsArgs }: RunProperty, type: Type) {
  // The first effect of the type counts if there are several. The cast gives the readers the
  // fields of that type.
  const effect = EffectsArgs.AsEnumerable().firstOrDefault(({ Type }) => Type === type)
  return effect as Extract<EffectArgs, { Type: Type }> | null
}

/** A solid fill covers the colour of the text. */
function readForeground(run: RunProperty): string | null {
  const fill = findEffect(run, 'Fill')?.FillBrush
  // A fill with another kind of brush is passed over for the run's own foreground. If that is no
  // solid colour either, the answer is null, just as for mixed colours.
  const brush = fill?.Type === 'ColorBrush' ? fill : run.Foreground
  return brush.Type === 'ColorBrush' ? brush.Color : null
}
