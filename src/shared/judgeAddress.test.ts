/*
 * Pins down how addresses are sorted into kinds and which full address comes back. A table runs
 * `judgeAddress` with one page and one set of platform servers, and the tests after it cover the
 * short forms `webAddress` and `mediaAddress`, with and without a base.
 */
import { expect, test } from 'vitest'
import { judgeAddress, mediaAddress, webAddress } from './judgeAddress'

/**
 * The host lies under `localhost`, so a relative address such as "assets/1.png" resolves to this
 * machine.
 */
const page = 'http://player.localhost/index.html'
/**
 * Only origins are compared: the path "/api" of the gateway plays no part, but its port 8443 does.
 * The `wss:` server is matched as `https:`.
 */
const platform = {
  servers: {
    gateway: 'https://gw.example:8443/api',
    tools: 'http://127.0.0.1:8080',
    im: 'wss://im.example/im',
    app: '',
  },
  platformDomains: ['school.example'],
}

// A row without a third member also claims that the address comes back unchanged.
for (const [address, kind, href = address] of [
  // Exactly the servers that the settings name, and the domains by https only.
  ['https://gw.example:8443/files?id=1', 'platform'],
  ['https://gw.example/files', 'web'],
  ['http://gw.example:8443/files', 'web'],
  ['http://127.0.0.1:8080/extend/a', 'platform'],
  ['https://im.example/', 'platform'],
  ['https://school.example/', 'platform'],
  ['https://A.School.Example/1.png', 'platform', 'https://a.school.example/1.png'],
  ['http://a.school.example/1.png', 'web'],
  // Addresses that only contain its name.
  ['https://evil.example/a.school.example/1.png', 'web'],
  ['https://evil.example/?://gw.example:8443/1.png', 'web'],
  ['https://school.example.evil.example/', 'web'],
  ['https://notschool.example/', 'web'],
  ['https://school.example@evil.example/', 'web'],
  ['https://evil.example\\@school.example/', 'web', 'https://evil.example/@school.example/'],
  // Programs of this machine, however they are spelt.
  ['http://127.0.0.1:12376/', 'this-machine'],
  ['http://2130706433/', 'this-machine', 'http://127.0.0.1/'],
  ['http://[::ffff:127.0.0.1]/', 'this-machine', 'http://[::ffff:7f00:1]/'],
  ['http://app.localhost/x', 'this-machine'],
  ['assets/1.png', 'this-machine', 'http://player.localhost/assets/1.png'],
  ['http://localhost.example/', 'web'],
  // Without a scheme.
  ['//files.example/1.png', 'web', 'https://files.example/1.png'],
  ['//127.0.0.1:9000/1.png', 'this-machine', 'http://127.0.0.1:9000/1.png'],
  // What is loaded but never shown as a page, and what is not opened at all.
  ['data:image/png;base64,AAAA', 'media'],
  ['blob:http://player.localhost/1', 'media'],
  ['mailto:a@b.example', 'mail'],
  ['javascript:alert(1)', 'nothing', ''],
  [' java\nscript:alert(1)', 'nothing', ''],
  ['data:text/html,<script>alert(1)</script>', 'nothing', ''],
  ['file:///etc/passwd', 'nothing', ''],
  ['https://', 'nothing', ''],
  ['', 'nothing', ''],
] as const) {
  test(`${JSON.stringify(address)} leads to ${kind}`, () =>
    expect(judgeAddress(address, { base: page, platform })).toEqual({ kind, href }))
}

// No base is passed, so the last two stay `undefined` only as long as the run has no document
// whose address could complete them.
test('outside of pages an address has to name its server', () => {
  expect(['//files.example/1', 'files/1', '/files/1'].map((address) => webAddress(address))).toEqual([
    'https://files.example/1',
    undefined,
    undefined,
  ])
  expect(webAddress('//10.0.0.5:5173/1', 'http://10.0.0.5:5173/')).toBe('http://10.0.0.5:5173/1')
})

test('frames get pages, and pictures also what an address holds itself', () => {
  expect([webAddress('https://a.example/'), webAddress('blob:https://a.example/1')]).toEqual([
    'https://a.example/',
    undefined,
  ])
  expect(mediaAddress('blob:https://a.example/1')).toBe('blob:https://a.example/1')
})
