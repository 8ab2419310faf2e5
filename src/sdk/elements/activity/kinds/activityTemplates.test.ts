/*
 * Checks which kinds of activity lead to a page, how its address is put together, and how themes
 * are looked up.
 */
import { expect, test } from 'vitest'
import { testKernel } from '../../../testing/testKernel'
import { getActivityTemplate, isTemplateActivity } from './activityTemplates'
import { getThemeIndex } from './activityThemes'

test('a choice is played by a page on the host that the settings name', () => {
  // The address takes its host from this configuration, so the kernel has to exist before a
  // template is asked for.
  testKernel({ config: { options: { activityPageHost: 'play.school' } } })
  const page = '/create/preview/d65844ca6cbd47a49a460c5378cce9aa'
  const query = 'mode=transfer&channel=orvuv3-old&themeId=ca99ba22065847488799493a45f2e8f0'
  expect(getActivityTemplate('Choice')?.url).toBe(`https://play.school${page}?${query}`)
  // Kinds are compared exactly, so a lower-case `choice` finds nothing.
  expect(['Classify', 'choice', undefined].map(getActivityTemplate)).toEqual([null, null, null])
  expect(isTemplateActivity('Classify')).toBe(false)
})

test('themes are known by the exact id of their setting', () => {
  const id = 'EBDC59B6045EB21555EFF593885B235A'
  expect([id, id.toLowerCase(), undefined].map(getThemeIndex)).toEqual([3, 0, 0])
})
