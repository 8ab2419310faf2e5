/*
 * Starts the courseware tools once as a running server and asks it over HTTP. One test sends a
 * report signed by the client's own code, the other fetches pages and files and looks for a
 * telling piece of each.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { analyticsUrl, setAnalyticsSignature } from '../../src/sdk/kernel/monitor/analyticsRequest'
import { type RunningStandIn, startStandIn } from '../testing'
import { createCoursewareTools } from './coursewareTools'

/**
 * Given to both the server and the client code, since a report passes only if both use the same
 * values.
 */
const signature = { salt: '0f1e2d3c4b5a6978', multiplier: 131 }
let tools: RunningStandIn
beforeAll(async () => {
  tools = await startStandIn(createCoursewareTools(signature))
})
afterAll(() => tools.close())

test('reports count when they are signed, and are kept as they were sent', async () => {
  const body = { $cp: { school: '晨光' }, $sp: [{ $code: 'insert_table', $ts: 1 }] }
  setAnalyticsSignature(signature)
  const url = analyticsUrl(`${tools.url}/agent/api/web/v2/report`, 'app', body)
  // The address is already signed, so this no longer affects it.
  setAnalyticsSignature({ salt: '', multiplier: 31 })

  const answer = await fetch(url)
  expect([answer.status, answer.headers.get('content-type')]).toEqual([200, 'image/gif'])
  // Changes the content but keeps the signature. The refused report must also be missing from the
  // list below.
  expect((await fetch(url.replace('insert_table', 'insert_chart'))).status).toBe(403)
  expect(await (await fetch(`${tools.url}/reports`)).json()).toEqual([body])
})

test('there are tool pages, and an element type to load', async () => {
  for (const [path, part] of [
    ['/extend/videoList', '水的循环'],
    ['/media/films/water.mp4', 'ftyp'],
    ['/embedpc3/simulation?type=1', '单摆'],
    ['/embedpc3/drawing?lines=1,2 3,4', 'PNG'],
    ['/extensions/question-bank', 'InsertQuestionsAsync'],
    ['/components/readable/remoteEntry.js', 'chunkId'],
    ['/components/compact/remoteEntry.js', 'l=(t,n,o,a)=>'],
    ['/components/compact/card.js', 'Demo'],
  ])
    expect(await (await fetch(tools.url + path)).text()).toContain(part)
})
