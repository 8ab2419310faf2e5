/*
 * Checks the address that findRoute gives for a full, a partial, a failed and a missing answer,
 * with fetch replaced by a stub.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { findRoute } from './findRoute'

afterEach(() => vi.unstubAllGlobals())

for (const [what, answer, address] of [
  ['a route', () => Response.json({ protocol: 'wss', ip: '10.0.0.7', port: 8443 }), 'wss://10.0.0.7:8443'],
  ['half a route', () => Response.json({ protocol: 'wss', ip: '10.0.0.7' }), 'wss://centre.example'],
  ['an error', () => new Response('{}', { status: 500 }), 'wss://centre.example'],
  ['nothing', () => Promise.reject(new TypeError('Failed to fetch')), 'wss://centre.example'],
] as const) {
  test(`a host that answers ${what}`, async () => {
    // Calling answer() only here makes the rejected promise arise inside the request, where
    // findRoute handles it.
    const fetch = vi.fn(async (_address: string) => answer())
    vi.stubGlobal('fetch', fetch)
    expect(await findRoute('centre.example', 'demo')).toBe(address)
    expect(fetch.mock.calls[0][0]).toBe('https://centre.example/gateway/api/v1/getroute/default/demo?protocol=wss')
  })
}
