import { range } from 'lodash-es'
import { GetParagraphIndexBySegment } from '../text/paragraphIndexes'
import { SimpleSegment } from '../text/segments'
import { ColorBrush } from '../values/brushes'
import { List } from '../values/collections'
import { DocumentManagerEvent, PropertyType } from '../values/enums'
import { StyleChangeEventArgs } from '../values/events'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { RunProperty } from '../values/RunProperty'
import { DocumentState } from './DocumentState'

/** Edits the property that it is given. It may run once for many chars that share their formatting. */
export type RunPropertyChange = (runProperty: RunProperty) => void
export type ParagraphPropertyChange = (paragraphProperty: ParagraphProperty) => void

/** The ways to change formatting. The `Set` methods are steps of the undo history, the `Change` methods are not. */
export abstract class DocumentFormatting extends DocumentState {
  /** An empty segment changes only what will be typed next. */
  SetRunProperty(change: RunPropertyChange, segment: SimpleSegment, changedProperty: PropertyType) {
    this.announceStyleChange(segment, changedProperty, () => this.SetRunPropertyInner(change, segment, changedProperty))
  }

  /** Without the events, for a change that is part of a larger one. */
  SetRunPropertyInner(change: RunPropertyChange, segment: SimpleSegment, _changedProperty: PropertyType) {
    const { CharsManager, PropertyManager } = this
    const changeDefault = ({ DefaultRunProperty }: ParagraphProperty) => change(DefaultRunProperty)
    this.ChangeParagraphPropertyByIndexes(GetParagraphIndexBySegment(CharsManager, segment, false), changeDefault)
    PropertyManager.SetCurrentParagraphProperty(changed(PropertyManager.CurrentParagraphProperty, changeDefault))
    this.changeRuns(range(segment.StartOffset, segment.EndOffset), change)
    PropertyManager.SetCurrentRunProperty(changed(PropertyManager.CurrentRunProperty, change))
  }

  /** Reaches every paragraph that the segment touches. */
  SetParagraphProperty(change: ParagraphPropertyChange, segment: SimpleSegment, changedProperty: PropertyType) {
    this.announceStyleChange(segment, changedProperty, () => {
      const { CharsManager, PropertyManager } = this
      this.ChangeParagraphPropertyByIndexes(GetParagraphIndexBySegment(CharsManager, segment), change)
      PropertyManager.SetCurrentParagraphProperty(changed(PropertyManager.CurrentParagraphProperty, change))
    })
  }

  /** For settings of the document itself. */
  SetDocument(change: () => void, changedProperty: PropertyType) {
    this.announceStyleChange(this.wholeText, changedProperty, change)
  }

  private announceStyleChange(segment: SimpleSegment, changedProperty: PropertyType, change: () => void) {
    this.emit(DocumentManagerEvent.StyleChanging, new StyleChangeEventArgs(segment, changedProperty))
    change()
    this.emit(DocumentManagerEvent.StyleChanged, new StyleChangeEventArgs(segment, changedProperty))
  }

  /** Changes the whole text, and the formatting that undo steps lead back to. */
  ChangeRunProperty(change: RunPropertyChange) {
    const { PropertyManager } = this
    for (const { value } of PropertyManager.RunPropDic) change(value)
    for (const { value } of PropertyManager.ParagraphPropDic) change(value.DefaultRunProperty)
    change(PropertyManager.CurrentRunProperty)
    change(PropertyManager.CurrentParagraphProperty.DefaultRunProperty)
    this.CharCacheInfoPool.SetDirty(0, this.CharsManager.CharCount)
    this.emit(DocumentManagerEvent.ForceRedraw)
  }

  ChangeParagraphProperty(change: ParagraphPropertyChange) {
    const { PropertyManager } = this
    for (const { value } of PropertyManager.ParagraphPropDic) change(value)
    change(PropertyManager.CurrentParagraphProperty)
    this.emit(DocumentManagerEvent.ForceRedraw)
  }

  ChangeRunPropertyByIndexes(indexes: Iterable<number>, change: RunPropertyChange) {
    this.changeRuns(indexes, change)
    this.emit(DocumentManagerEvent.ForceRedraw)
  }

  SetForegroundByIndexes(colour: string, indexes: Iterable<number>) {
    this.ChangeRunPropertyByIndexes(indexes, (runProperty) => setForeground(runProperty, colour))
  }

  /** The caller redraws. */
  ChangeParagraphPropertyByIndexes(indexes: Iterable<number>, change: ParagraphPropertyChange) {
    const { PropertyManager } = this
    for (const index of indexes) {
      const property = changed(PropertyManager.GetParagraphProperty(index), change)
      PropertyManager.ParagraphProperties.set(index, PropertyManager.GetParagraphPropertyIndex(property))
    }
  }

  /** Of the paragraph behind the one that holds the offset, if there is one. The caller redraws. */
  SetNextLineSpace(documentOffset: number, lineSpacing: number) {
    const { ParagraphTree } = this.CharsManager
    const next = ParagraphTree.GetParagraphNodeByDocumentOffset(documentOffset).ParagraphNumber
    if (next >= ParagraphTree.ParagraphCount) return
    this.ChangeParagraphPropertyByIndexes([next], (property) => (property.LineSpacing = lineSpacing))
  }

  /** One for each char. Clone them before changing them. */
  GetRunPropertiesBySegment({ StartOffset, Length }: SimpleSegment): List<RunProperty> {
    const { RunProperties, RunPropDic } = this.PropertyManager
    return RunProperties.GetRange(StartOffset, Length)
      .select((key) => RunPropDic.get(key))
      .toList()
  }

  private changeRuns(offsets: Iterable<number>, change: RunPropertyChange) {
    const { RunProperties, RunPropDic } = this.PropertyManager
    const changedKeys = new Map<number, number>()
    for (const offset of offsets) {
      const key = RunProperties.get(offset)!
      let changedKey = changedKeys.get(key)
      if (changedKey === undefined) {
        changedKey = this.PropertyManager.GetRunPropertyIndex(changed(RunPropDic.get(key), change))
        changedKeys.set(key, changedKey)
      }
      RunProperties.set(offset, changedKey)
    }
  }
}

/** Stored properties are shared, so only copies may change. */
function changed<Property extends { Clone(): Property }>(property: Property, change: (copy: Property) => void) {
  const copy = property.Clone()
  change(copy)
  return copy
}

/** Text with a fill effect shows that, and not its foreground. */
export function setForeground(runProperty: RunProperty, colour: string) {
  const fill = runProperty.EffectsArgs.AsEnumerable()
    .asArray()
    .find((effect) => effect.Type === 'Fill')
  if (fill) fill.FillBrush = new ColorBrush(colour)
  else runProperty.Foreground = new ColorBrush(colour)
}
