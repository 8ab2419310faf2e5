import { defaultSettings } from '@shared/settings'
import { processesOf } from '@shell/testing/processesOf'
import { get } from 'node:http'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { createCoursewareService } from '../../../standins/courseware/coursewareService'
import { startStandIn } from '../../../standins/testing'
import { withScriptFiles } from '@shell/testing/startShell'
import { startPages } from '../testing/startPages'
import { addPlatformRules } from './platformRequests'

/**
 * Asks for a courseware as the player does, with an address of its own page, and for a file beside the page. Tells the
 * window around it.
 */
const playerPage = `<!doctype html><script>
  Promise.all([
    fetch('/orvu/open/api/v1/courseware/0/detail?cid=demo-1&version=1', { headers: { 'x-auth-refer': 'ORVU' } })
      .then((reply) => reply.json()),
    fetch('/orvu-cloud_assets/sign').then((reply) => reply.text()),
  ]).then(([{ data }, sign]) => parent.postMessage(data.name + sign, location.ancestorOrigins[0]))
</script>`

const hostPage = `
  const frame = document.createElement('iframe')
  window.told = new Promise((resolve) => {
    addEventListener('message', ({ source, data }) => source === frame.contentWindow && resolve(data))
  })
  window.proxyHelper.setProxy({ '/orvu': { target: window.GLOBAL_VARS.servers.courseware } }).then(() => {
    frame.src = window.loadPathHelper.getPath('VX_NOTE_IFRAME').loadPath
    // The answer may come before the page has a body.
    document.documentElement.append(frame)
  })
`

test('the courseware player reaches the courseware service from its own host', async () => {
  const player = await mkdtemp(join(tmpdir(), 'player-'))
  onTestFinished(() => rm(player, { recursive: true, force: true }))
  for (const [name, text] of Object.entries(withScriptFiles({ 'index.html': playerPage })))
    await writeFile(join(player, name), text)
  await mkdir(join(player, 'orvu-cloud_assets'))
  await writeFile(join(player, 'orvu-cloud_assets', 'sign'), '✓')
  const service = await startStandIn(createCoursewareService())
  onTestFinished(() => service.close())

  const servers = { ...defaultSettings.servers, courseware: service.url }
  const pages = await startPages(hostPage, { servers }, {}, { player })
  onTestFinished(() => pages.end())
  addPlatformRules(pages.shell, pages.settings)

  const window = await pages.open('lesson')
  expect(await window.eval('told')).toBe('认识分数✓')

  // Every user of the machine can find the port of the local server and write any header.
  const commands = (await processesOf(pages.folder)).map(({ command }) => command)
  const [, port] = /127\.0\.0\.1:(\d+)/.exec(commands.join('\n'))!
  const before = (await service.log()).length
  const asProgram = (path: string, headers = {}) =>
    new Promise<number | undefined>((resolve) =>
      get({ port, path, headers: { host: 'player.localhost', ...headers } }, ({ statusCode }) => resolve(statusCode)),
    )
  const faked = { 'sec-fetch-site': 'same-origin', 'sec-fetch-dest': 'empty', cookie: 'shell-page=1' }
  const tries = [
    asProgram('/orvu/api', faked),
    asProgram('//127.0.0.1:1/orvu/api', faked),
    asProgram(`${service.url}/orvu/api`, faked),
    asProgram('/orvu/api', { ...faked, host: 'app.localhost' }),
  ]
  expect(await Promise.all(tries)).toEqual([404, 404, 404, 404])

  // Neither can a page of somebody else, and no page of the service stands in the player's own name.
  const isShown = (src: string) =>
    window.eval(`new Promise((resolve) => {
      const picture = Object.assign(new Image(), { src: '${src}', onload: () => resolve(true), onerror: () => resolve(false) })
    })`)
  expect(await isShown('http://player.localhost/orvu/picture')).toBe(false)
  expect(await service.log()).toHaveLength(before)
})
