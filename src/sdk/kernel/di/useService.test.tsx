import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { IHistoryService } from '../ids/IHistoryService'
import { IModelService } from '../ids/IModelService'
import { orvuDepsContainer, resetContainer } from './container'
import { injectService, ServiceProvider } from './useService'

test('a decorated view gets its services from the provider above it, or from the current container', () => {
  const { get } = testKernel()
  const ownContainer = orvuDepsContainer
  const seen: unknown[] = []
  const View = injectService(
    'historyService',
    IHistoryService,
  )(
    injectService(
      'modelService',
      IModelService,
    )((props: { title: string; historyService?: IHistoryService; modelService?: IModelService }) => {
      seen.push(props)
      return null
    }),
  )
  const props = { title: 'a', historyService: get(IHistoryService), modelService: get(IModelService) }
  const root = createRoot(document.createElement('div'))
  flushSync(() => root.render(<View title="a" />))
  resetContainer()
  flushSync(() =>
    root.render(
      <ServiceProvider container={ownContainer}>
        <View title="a" />
      </ServiceProvider>,
    ),
  )
  expect(seen).toEqual([props, props])
  root.unmount()
})
