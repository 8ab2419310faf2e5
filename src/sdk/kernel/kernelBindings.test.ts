/*
 * Checks the binding table against the id files: ids come from a glob, and whatever the table
 * lacks gets a catch-all double. Each bound id is then asked for twice in a kernel of its own, so
 * it is the first request there and must give one instance. The last test pins which ids are
 * registered under global names.
 */
import { expect, test } from 'vitest'
import { testKernel, type ServiceDouble } from '../testing/testKernel'
import { Disposable } from './base/Disposable'
import type { ServiceId } from './di/container'
import { kernelBindings } from './kernelBindings'

type Id = ServiceId<unknown> & symbol

const boundIds = kernelBindings.map(([id]) => id as Id)
const modules = import.meta.glob<Record<string, unknown>>('./ids/I*.ts', { eager: true })
/**
 * An id is found by its file name: './ids/IStageService.ts' gives the export `IStageService`. A
 * file whose export is named otherwise would yield undefined here.
 */
const allIds = Object.entries(modules).map(([path, module]) => module[path.slice('./ids/'.length, -'.ts'.length)] as Id)

/** Answers whatever a constructor may want of a service that isn't in the table. */
const anything = new Proxy({}, { get: () => () => Disposable.None })
const doubles: ServiceDouble[] = allIds.filter((id) => !boundIds.includes(id)).map((id) => [id, anything])

for (const id of boundIds)
  test(`${id.description} can be asked for first, and there is one of it`, () => {
    const { get } = testKernel({ doubles })
    expect(get(id)).toBe(get(id))
  })

test('separately built code finds the global services by their names, and no others', () => {
  // `Symbol.keyFor` gives undefined for a plain `Symbol()`, so just the ids made with `Symbol.for`
  // stay.
  const globals = allIds.filter((id) => Symbol.keyFor(id)).map((id) => id.description)
  expect(globals.toSorted()).toEqual([
    'IAlignService',
    'ICrossSlideElementService',
    'IEditPictureService',
    'IElementService',
    'IEventService',
    'IGroupService',
    'IInitDataProvider',
    'IPluginLoader',
    'IScreenshotService',
    'IThumbnailsService',
    'IWidgetService',
  ])
})
