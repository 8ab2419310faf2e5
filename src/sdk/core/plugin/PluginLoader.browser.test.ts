/*
 * Loads remote components in a test kernel and checks what is fetched, registered and logged; a
 * table of addresses tests isWithin by itself. The mocked fetch answers from files by full address
 * and notes each request in fetched, while loader() gathers the error lines. Each loading test
 * fills files first, since the setup leaves them alone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { remoteEntries, remotePart } from '../../../../standins/courseware-tools/remoteComponent'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { IPluginLoader } from '../../kernel/ids/IPluginLoader'
import { ISaveInfoService } from '../../kernel/ids/ISaveInfoService'
import { testKernel } from '../../testing/testKernel'
import { isWithin } from './isWithin'
import { publicApi } from './publicApi'

const BASE = 'https://cards.example/components/'

const fetched: string[] = []
let files: Record<string, string>
let errors: unknown[][]
beforeEach(() => {
  vi.spyOn(window, 'fetch').mockImplementation(async (url) => {
    fetched.push(String(url))
    const file = files[String(url)]
    // An address without a file gives a 404, which is how a test makes a part go missing.
    return new Response(file, { status: file ? 200 : 404 })
  })
  // The real create throws until the play runtime has started, and each load calls it.
  vi.spyOn(publicApi, 'create').mockReturnValue({})
})
afterEach(() => {
  vi.restoreAllMocks()
  fetched.length = 0
})

function loader() {
  const { get } = testKernel({
    doubles: [[ISaveInfoService, { register() {} }]],
    config: { options: { remoteComponentUrl: BASE } },
  })
  errors = []
  vi.spyOn(get(ILogService).getLogger(LoggerName.PLUGIN_LOADER), 'error').mockImplementation((...line) => {
    errors.push(line)
  })
  return { load: get(IPluginLoader), components: get(IComponentService) }
}

for (const [form, entry] of Object.entries(remoteEntries))
  test(`a component in the ${form} form is fetched once and leaves nothing in the page`, async () => {
    files = { [`${BASE}remoteEntry.js`]: entry, [`${BASE}card.js`]: remotePart }
    const { load, components } = loader()
    await load.loadRemoteComponent('demo', BASE)
    await load.loadRemoteComponent('demo', BASE)
    expect(errors).toEqual([])
    // Two requests for two loads: the second load is served from the pool.
    expect(fetched).toEqual([`${BASE}remoteEntry.js`, `${BASE}card.js`])
    expect(components.isCompExist('Demo')).toBe(true)
    expect(['leaked', 'partOf', 'demo'].filter((name) => name in window)).toEqual([])
  })

test('nothing is fetched from elsewhere, and a missing part is one line in the log', async () => {
  files = { [`${BASE}remoteEntry.js`]: remoteEntries.readable }
  const { load, components } = loader()
  // As text this begins with the allowed base, but ".." leads out of it once resolved, so the load
  // fails before any request.
  await load.loadRemoteComponent('demo', 'https://cards.example/components/../other')
  expect([fetched, errors.length]).toEqual([[], 1])
  await load.loadRemoteComponent('demo', BASE)
  // One line for the refused address, one for the entry whose card.js is missing.
  expect(errors.map(([text]) => text)).toEqual(Array(2).fill('component(demo) loaded error.'))
  expect(components.isCompExist('Demo')).toBe(false)
})

// The second address shares the base's letters but not its folder: "/cards-of-others/" doesn't
// start with "/cards/".
for (const [address, expected] of [
  ['https://a.example/cards/x.js', true],
  ['https://a.example/cards-of-others/x.js', false],
  ['https://a.example/cards/../x.js', false],
  ['https://a.example.evil/cards/x.js', false],
] as const)
  test(`${address} lies ${expected ? 'inside' : 'outside'}`, () =>
    expect(isWithin(address, 'https://a.example/cards')).toBe(expected))
