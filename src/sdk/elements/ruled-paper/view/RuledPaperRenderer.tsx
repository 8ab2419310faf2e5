import { useEffect, useState } from 'react'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import { normalizeColor } from '../../../kernel/utils/colors'
import { RichTextView } from '../../../text-layer/RichTextView'
import { brushColor } from '../../brushColor'
import { handwriting } from '../ruledPaperConstants'
import type { RuledPaperModel } from '../RuledPaperModel'
import './RuledPaper.css'
import { RuledPaperLines } from './RuledPaperLines'
import { paperTextBox, RuledPaperTextLayer } from './RuledPaperTextLayer'

/** The paper is laid out in its own size and shown larger or smaller as a whole. */
export function RuledPaperRenderer({ model }: { model: RuledPaperModel }) {
  const isCopy = useIsCopy()
  const isFontLoaded = useFont(`${handwriting.fontSize}px ${handwriting.fontFamily}`)
  const { richText, lineColor, background, opacity, width, height } = model.data.getSome([
    'richText',
    'lineColor',
    'background',
    'opacity',
    'width',
    'height',
  ])
  const scale = model.ctrlElement.getScale()
  const { r, g, b, a } = normalizeColor(brushColor(background) ?? '#fff')
  // A text that was measured in another font is laid out anew.
  const textKey = String(isFontLoaded)
  return (
    <div
      className="orvu__ruled-paper"
      style={{
        width: width / scale,
        height: height / scale,
        transform: `scale(${scale})`,
        background: `rgba(${r},${g},${b},${a && opacity})`,
        boxShadow: `0 3px 16px rgba(0,0,0,${(isCopy ? 0.1 : 0.2) * opacity})`,
      }}
    >
      <RuledPaperLines count={richText.textLines.length} color={brushColor(lineColor)} />
      {isCopy ? (
        <RichTextView key={textKey} richText={richText} {...paperTextBox(width / scale)} />
      ) : (
        <RuledPaperTextLayer key={textKey} model={model} />
      )}
    </div>
  )
}

function useFont(font: string): boolean {
  const [isLoaded, setLoaded] = useState(() => document.fonts.check(font))
  useEffect(() => {
    if (isLoaded) return undefined
    void document.fonts.load(font)
    // The text is measured anew from this event on.
    const update = () => setLoaded(document.fonts.check(font))
    document.fonts.addEventListener('loadingdone', update)
    return () => document.fonts.removeEventListener('loadingdone', update)
  }, [font, isLoaded])
  return isLoaded
}
