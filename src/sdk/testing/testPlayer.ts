import { vi } from 'vitest'
import type { SdkConfig } from '../kernel/config/SdkConfig'
import { removeView } from '../play/containerView'
import { initOrvuPlay } from '../startup/initOrvuPlay'
import { describeFiles } from './testStorage'

/** A container that fills the page, and a courseware service of this test's own. Close it when the test ends. */
export function testPlayer() {
  const container = document.body.appendChild(document.createElement('div'))
  container.style.cssText = 'position: fixed; inset: 0'

  const requests: string[] = []
  const answers = new Map<string, object>()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', (url: string, init?: RequestInit) => {
    requests.push(url)
    if (!url.startsWith('/orvu/')) return fetch(url, init)
    const cid = new URL(url, location.href).searchParams.get('cid') ?? ''
    return Promise.resolve(Response.json(answers.get(cid) ?? { error_code: 0, data: [] }))
  })

  return {
    container,
    /** Every address that was fetched. */
    requests,
    publish(cid: string, files: Parameters<typeof describeFiles>[0]) {
      answers.set(cid, { error_code: 0, data: describeFiles(files, cid) })
    },
    refuse(cid: string, error_code: number) {
      answers.set(cid, { error_code, data: null })
    },
    start: (vxpakId: string, config: Partial<SdkConfig> = {}) =>
      initOrvuPlay({
        container,
        dataProvider: { type: 'fetch', options: { accessType: 'normal', vxpakId } },
        options: {},
        ...config,
      }),
    shownText: () => container.querySelector('#slideContainer')?.textContent,
    /** Clicks a tool by its caption. */
    press: (caption: string) => container.querySelector<HTMLElement>(`[aria-label="${caption}"]`)!.click(),
    close() {
      removeView(container)
      container.remove()
      vi.unstubAllGlobals()
    },
  }
}
