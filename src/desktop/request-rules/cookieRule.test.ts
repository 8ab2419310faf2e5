import { expect, test } from 'vitest'
import { allowOnOtherSites } from './cookieRule'

const cookies = (...values: string[]) => values.map((value) => ({ name: 'set-cookie', value }))
const added = '; SameSite=None; Secure'

for (const [what, given, expected] of [
  ['get the attributes', cookies('a=1', 'b=2'), cookies(`a=1${added}`, `b=2${added}`)],
  ['stay when the first has them', cookies('a=1; SameSite=none', 'b=2'), cookies('a=1; SameSite=none', 'b=2')],
  ['get them again in any other spelling', cookies('a=1; SameSite=None'), cookies(`a=1; SameSite=None${added}`)],
] as const) {
  test(`cookies of the platform ${what}`, () => {
    const type = { name: 'content-type', value: 'text/html' }
    expect(allowOnOtherSites([type, ...given])).toEqual([type, ...expected])
  })
}
