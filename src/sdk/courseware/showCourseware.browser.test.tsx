import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import { IComponentService } from '../kernel/ids/IComponentService'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IDbManager } from '../kernel/ids/IDbManager'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { IStageService } from '../kernel/ids/IStageService'
import { registerCoreComponents } from '../startup/registerCoreComponents'
import { missingServices } from '../testing/missingServices'
import { sampleText } from '../testing/sampleElements'
import { describeFiles, testStorage } from '../testing/testStorage'

afterEach(() => vi.unstubAllGlobals())

test('a courseware of the service shows on the stage, and is kept for the next time', async () => {
  const box = { id: 'title', x: 0, y: 0, width: 500, height: 50 }
  const slides = ['one', 'two', 'three'].map((text) => ({ Elements: [textElement(text, box)] }))
  const data = describeFiles(makePackage({ slides }), 'shown')
  const { fetch } = globalThis
  const request = vi.fn((url: string, init?: RequestInit) =>
    url.startsWith('/orvu/') ? Response.json({ error_code: 0, data }) : fetch(url, init),
  )
  vi.stubGlobal('fetch', request)

  const { get } = testStorage({ slides: 0, doubles: missingServices, config: { editMode: 'play' } })
  registerCoreComponents()
  get(IComponentService).setComponent('Text', sampleText)
  const provider = { type: 'fetch', options: { accessType: 'normal', vxpakId: 'shown' } } as const
  expect(await get(ICoursewareService).open(provider)).toEqual({ isSuccess: true })
  expect(request).toHaveBeenCalledTimes(7)

  get(IInitDataProvider).build(provider)
  get(IStageService).resizeImmediately({ width: 1280, height: 720 })
  const container = document.body.appendChild(document.createElement('div'))
  const root = createRoot(container)
  root.render(<ElementContainer id="stage" type="Stage" />)
  await expect.poll(() => container.querySelector('#slideContainer')?.textContent).toBe('one')
  await expect.poll(() => get(IDbManager).get('MODEL_JSON', 'shown')).toMatchObject({ version: 1 })
  root.unmount()
  container.remove()
})
