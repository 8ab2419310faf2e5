import { afterEach, expect, test } from 'vitest'
import { pointerStage } from '../../testing/pointerStage'
import { openPhysicalGraphPage } from './openPhysicalGraphEditor'
import { physicalGraphCreator } from './physicalGraphCreator'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

test('a diagram whose picture can’t be fetched stays open, and the teacher hears of it', async () => {
  stage = await pointerStage('edit', [])
  openPhysicalGraphPage('/edit', physicalGraphCreator)
  const frame = () => document.querySelector<HTMLIFrameElement>('#orvu_physicalGraph_id-iframe')
  const params = [JSON.stringify({ thumbUrl: '/missing.png' })]
  const data = JSON.stringify({ name: 'InsertPhysicalGraphElement', params })
  const { origin } = location
  window.dispatchEvent(new MessageEvent('message', { data, origin, source: frame()!.contentWindow }))
  await expect.poll(() => document.querySelector('.ant-message')?.textContent).toBe('物理线图插入失败，请稍后重试')
  expect(frame()).toBeTruthy()
})
