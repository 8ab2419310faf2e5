import { useContext } from 'react'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { ContainerPureContext } from '../../../kernel/container/containerContexts'
import { ElementWrapper } from '../../element-view/ElementWrapper'
import type { SlideModel } from '../SlideModel'
import { SlideBackground } from './SlideBackground'
import { ScaledLayer, SlideBox } from './SlideBox'
import { useElementIds } from './SlideElements'
import { UnreadNotice } from './UnreadNotice'
import { useLoadReport } from './useLoadReport'
import { useLoadTracker } from './useLoadTracker'

/** A slide in a thumbnail or preview: everything at once, in slide units, without anything that services add. */
export function SlidePureRenderer({ model }: { model?: SlideModel }) {
  return model ? <PureSlide model={model} /> : <h1>Loading...</h1>
}

function PureSlide({ model }: { model: SlideModel }) {
  const elementIds = useElementIds(model)
  const reportLoaded = useLoadReport(elementIds)
  const report = () => reportLoaded?.(model.id)
  return (
    <SlideBox model={model} scale={1}>
      <SlideBackground background={model.data.getIn('background')} isPure />
      <ScaledLayer model={model} scale={1}>
        <UnreadNotice model={model} />
        <PureElements ids={elementIds} onAllLoaded={report} />
        <PureElements ids={model.data.getIn('extensions')} onAllLoaded={report} />
      </ScaledLayer>
    </SlideBox>
  )
}

function PureElements({ ids, onAllLoaded }: { ids: readonly string[]; onAllLoaded: () => void }) {
  const { isPure } = useContext(ContainerPureContext)
  const onLoaded = useLoadTracker(ids, onAllLoaded)
  return (
    <>
      {ids.map((id) => (
        <ElementContainer key={id} id={id} isPure={isPure} innerHOC={ElementWrapper} onLoaded={onLoaded} />
      ))}
    </>
  )
}
