import { z } from 'zod'

const timeoutMs = 5000
const routeReply = z.object({
  protocol: z.string().min(1),
  ip: z.string().min(1),
  port: z.union([z.string().min(1), z.number()]),
})

/** Asks a host for the address of its message centre. The host's own address serves when it doesn't know. */
export async function findRoute(host: string, appid: string): Promise<string> {
  try {
    const address = `https://${host}/gateway/api/v1/getroute/default/${encodeURIComponent(appid)}?protocol=wss`
    const response = await fetch(address, { signal: AbortSignal.timeout(timeoutMs) })
    if (!response.ok) throw new Error(`The route lookup answered ${response.status}.`)
    const { protocol, ip, port } = routeReply.parse(await response.json())
    const route = `${protocol}://${ip}:${port}`
    return URL.canParse(route) ? route : `wss://${host}`
  } catch {
    return `wss://${host}`
  }
}
