/*
 * Builds a ConfigService from small partial configs and checks how defaults, later changes and the
 * host's values combine. The switches are read through a getItem over a plain record, because
 * localSwitches keeps its first reading for the life of the page.
 */
import { expect, test } from 'vitest'
import { ConfigService } from './ConfigService'
import { readLocalSwitches } from './localSwitches'
import type { SdkConfig } from './SdkConfig'

const configured = (config: object = {}) =>
  new ConfigService({ dataProvider: { type: 'fetch' }, ...config } as SdkConfig)

test('what the host leaves out keeps its default', () => {
  const config = configured({ options: { userInterface: { kernel: { stage: { backgroundColor: '#000' } } } } })
  expect(config.getUserInterface().kernel?.stage).toEqual({ stageContainerId: 'StageWrap', backgroundColor: '#000' })
  expect(config.config.options?.initialization).toEqual({ language: 'zh-CN', environment: 'development' })
  // A change that names only the edit mode leaves the environment from the defaults in place.
  config.updateConfig({ editMode: 'play' })
  expect([config.isEditMode(), config.getEnvironment()]).toEqual([false, 'development'])
})

test('a courseware is taken over, not copied', () => {
  const data = { board: { slides: [] }, slides: [] }
  const config = configured({ dataProvider: { type: 'model', data } })
  config.updateConfig({ editMode: 'edit' })
  // toBe compares identity: the document is still the host's own object after two merges.
  expect(config.getDataProvider().data).toBe(data)
})

// The mode and isLite decide only while enableOverflow is not a boolean; in the last case true
// outweighs play.
for (const [config, expected] of [
  [{ editMode: 'edit' }, true],
  [{ editMode: 'edit', options: { isLite: true } }, false],
  [{ editMode: 'play' }, false],
  [{ editMode: 'play', options: { userInterface: { kernel: { slide: { enableOverflow: true } } } } }, true],
] as const)
  test(`slides may overflow the stage with ${JSON.stringify(config)}: ${expected}`, () =>
    expect(configured(config).isOverflowMode()).toBe(expected))

test('only true itself means signed in', () => {
  const config = configured({ options: { isAuth: 'true' } })
  expect(config.isLogin()).toBe(false)
  // Called without its service here, which works only because it is an arrow bound to the
  // instance.
  const { resetLoginStatus } = config
  resetLoginStatus(true)
  expect(config.isLogin()).toBe(true)
})

test('developer switches are read as what they say', () => {
  const stored: Record<string, string> = {
    'debug:disableAutoSync': 'yes',
    'debug:disableSavedCache': 'true',
    'debug:disableThumbnailRenderHTML': 'false',
  }
  expect(readLocalSwitches({ getItem: (key) => stored[key] ?? null })).toEqual({
    disableAutoSync: 'yes',
    disableSavedCache: true,
    disableThumbnailRenderHTML: false,
  })
})
