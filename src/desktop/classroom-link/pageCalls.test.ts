/*
 * Follows a call all the way from a page through the desktop side to the classroom service and
 * back. One link and one set of pages serve the whole file, so answers set in a test stay for
 * those after it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startPages } from '../testing/startPages'
import { startLink } from './testing'

/**
 * `ask` resolves either way and wraps the outcome, so the test can tell data from a failure.
 */
const page = `
  import { WsClient } from '@pages/channels'
  window.ask = () => WsClient.call('sysinfo.systemInfo', null).then((data) => ({ data }), (failure) => ({ failure }))
`

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let pages: Awaited<ReturnType<typeof startPages>>
beforeAll(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  pages = await startPages(page)
})
afterAll(async () => {
  // The pages go first, while the link that answers them is still up.
  await pages.end()
  await link.end()
})

test('a page asks the classroom service and gets its data, or the text of its failure', async () => {
  const window = await pages.open('login')
  expect(await window.eval('ask()')).toMatchObject({ data: { operatingSystemName: 'Linux' } })
  await link.service.set({ answers: { 'sysinfo.systemInfo': { code: '1', message: 'x' } } })
  expect(await window.eval('ask()')).toEqual({ failure: 'x' })
})
