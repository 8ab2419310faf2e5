import type { DocumentManager } from '../contracts'
import { ExtensionChar } from '../text/chars'

/**
 * The chars of the link around an offset, in their order. Embedded elements may stand within a link, but are none of
 * its chars.
 */
export function GetHyperlinkIndexesByCaretOffset(
  { CharsManager, PropertyManager }: DocumentManager,
  { Offset }: { readonly Offset: number },
): number[] {
  let link: string | undefined
  const walk = (from: number, to: number, step: 1 | -1) => {
    const offsets: number[] = []
    for (let offset = from; offset !== to; offset += step) {
      const { Hyperlink } = PropertyManager.GetRunProperty(offset)
      if (!Hyperlink || (link !== undefined && Hyperlink !== link)) break
      if (CharsManager.GetCharAt(offset) instanceof ExtensionChar) continue
      link = Hyperlink
      offsets.push(offset)
    }
    return offsets
  }

  const behind = Offset < CharsManager.CharCount ? walk(Offset, CharsManager.CharCount, 1) : []
  return behind.length && Offset > 0 ? [...walk(Offset - 1, -1, -1).toReversed(), ...behind] : behind
}
