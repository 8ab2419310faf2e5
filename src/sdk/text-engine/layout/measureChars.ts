/*
 * Refreshes the pool's measurement of each char whose entry is marked dirty and leaves the other
 * entries alone. The chars, their formatting keys and the pool's entries are parallel lists: one
 * index addresses all three, so they must be in step before the call. Formatting is resolved once
 * per key and a text is measured once per formatting, then the same CharInfo is handed to the pool
 * for each equal char.
 */
import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { DocumentManager } from '../editing/DocumentManager'
import { turnCharInfo } from '../fonts/CharCacheInfoPool'
import { CharInfo } from '../fonts/CharInfo'
import { VirtualLayer } from '../fonts/VirtualLayer'
import { TextChar } from '../text/chars'
import { Size } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'

/** Measures the chars that are new or have another font. Equal ones share their measurements. */
export function measureDirtyChars(documentManager: DocumentManager, measurer?: CharMeasurer) {
  const { CharsManager, PropertyManager, CharCacheInfoPool: pool } = documentManager
  const chars = CharsManager.Chars.asArray()
  const keys = PropertyManager.RunProperties.asArray()
  const formats = new Map<number, { runProperty: RunProperty; charInfos: Map<string, CharInfo> }>()
  pool.GetCharCacheInfos().forEach(({ IsDirty }, index) => {
    if (!IsDirty) return
    const char = chars[index]
    if (!(char instanceof TextChar)) {
      pool.UpdateRangeCharCacheInfo(index, new CharInfo(Size.Empty))
      return
    }

    // The first dirty char with a key resolves the formatting for the others that have it.
    let format = formats.get(keys[index])
    if (!format) {
      format = { runProperty: getMeasuredRunProperty(documentManager, index), charInfos: new Map() }
      formats.set(keys[index], format)
    }
    let charInfo = format.charInfos.get(char.TextCharObject)
    if (!charInfo) {
      charInfo = measureChar(documentManager, char, format.runProperty, measurer)
      format.charInfos.set(char.TextCharObject, charInfo)
    }
    pool.UpdateRangeCharCacheInfo(index, charInfo)
  })
}

/** Superscripts and subscripts are half as large as their text. */
export function getMeasuredRunProperty({ PropertyManager }: DocumentManager, index: number): RunProperty {
  const runProperty = PropertyManager.GetRenderRunProperty(index)
  if (runProperty.FontVariants !== 'Normal') runProperty.FontSize /= 2
  return runProperty
}

export function measureChar(
  { ArrangingType }: DocumentManager,
  char: TextChar,
  runProperty: RunProperty,
  measurer?: CharMeasurer,
): CharInfo {
  const charInfo = VirtualLayer.BuildCharInfoEx(runProperty, char, measurer)
  // Turns the info in place. This comes before `measureDirtyChars` puts it into its map, so chars
  // that share it find it turned already and it is turned just once.
  if (ArrangingType !== 'Horizontal') turnCharInfo(charInfo, char, true)
  return charInfo
}
