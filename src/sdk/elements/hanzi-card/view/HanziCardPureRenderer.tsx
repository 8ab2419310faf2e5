import { useContext, useEffect, useState } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'
import { ExpandIcon } from '../../elementIcons'
import type { HanziCardModel } from '../HanziCardModel'
import { isLookedUp, type HanziInfo } from '../records/HanziInfo'
import { HanziCardFrame } from './HanziCardFrame'
import { HanziCellFooter } from './HanziCellFooter'
import { HanziGlyphSvg, useGlyphFit } from './HanziGlyphSvg'
import { HanziCellPrompt } from './HanziCellPrompt'
import { SoundButton } from '../../pinyin/SoundButton'

/** For thumbnails and previews. The card counts as loaded when its characters are there. */
export function HanziCardPureRenderer({ model }: { model: HanziCardModel }) {
  const { getLoaded } = useContext(ContainerLoadedContext)
  const isShadowCopy = useIsShadowCopy()
  const [reportLoaded] = useState(() => (isShadowCopy ? () => {} : getLoaded()))
  const cells = model.data.get('hanziList')
  const isComplete = cells.every(isLookedUp)
  useEffect(() => {
    if (isComplete) reportLoaded(model.id)
    else void model.ctrlElement.initHanziList()
  }, [isComplete, model, reportLoaded])
  return (
    <HanziCardFrame model={model}>
      {cells.map((cell, index) => (
        <StillCell key={`${cell.hanzi}${index}`} cell={cell} />
      ))}
    </HanziCardFrame>
  )
}

function StillCell({ cell }: { cell: HanziInfo }) {
  const fit = useGlyphFit(cell.pathInfo)
  return (
    <section>
      <header>
        <span className="reading">
          {cell.pinyin}
          <ExpandIcon />
        </span>
        <SoundButton isDim />
      </header>
      <div className="character">
        {cell.hanzi ? (
          <HanziGlyphSvg cell={cell} fit={fit} />
        ) : (
          <HanziCellPrompt lines={['double_click', 'hanzi_or_word']} />
        )}
      </div>
      <HanziCellFooter cell={cell} />
    </section>
  )
}
