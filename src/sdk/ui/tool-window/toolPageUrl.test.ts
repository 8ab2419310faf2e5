import { expect, test } from 'vitest'
import type { SdkOptions } from '../../kernel/config/SdkConfig'
import { testKernel } from '../../testing/testKernel'
import { activityPageUrl } from './activityPageUrl'
import { extensionPageUrl, toolPageUrl } from './toolPageUrl'

for (const [named, expected] of [
  ['http://10.0.0.5:8080', 'http://10.0.0.5:8080/create'],
  ['https://play.school', 'https://play.school/create'],
  ['play.school', 'https://play.school/create'],
] as const)
  test(`activities lie at ${expected} for a host that names ${named}`, () => {
    testKernel({ config: { options: { activityPageHost: named } } })
    expect(activityPageUrl('/create')).toBe(expected)
  })

const toolServers = { production: '//tools', test: { experiments: '//a', videos: '//b', extensions: '//c' } }

for (const [environment, own, expected] of [
  ['production', undefined, ['//tools', '//tools', '//tools']],
  ['development', undefined, ['//tools', '//tools', '//c']],
  ['test', undefined, ['//a', '//b', '//c']],
  ['test', '//host', ['//host', '//host', '//c']],
] as const)
  test(`tool pages lie at ${expected.join(' ')} for a host in ${environment} with ${own ?? 'no server'}`, () => {
    const options: SdkOptions = {
      initialization: { environment },
      toolServers,
      userInterface: { kernel: { element: { thirdResourceUrl: own } } },
    }
    testKernel({ config: { options } })
    expect([
      toolPageUrl('/extend/dictationVChinese?type=prepare#/scene'),
      toolPageUrl('/extend/videoList?preview=0'),
      extensionPageUrl('/extensions/question-bank'),
    ]).toEqual([
      `${expected[0]}/extend/dictationVChinese?type=prepare#/scene`,
      `${expected[1]}/extend/videoList?preview=0`,
      `${expected[2]}/extensions/question-bank`,
    ])
  })
