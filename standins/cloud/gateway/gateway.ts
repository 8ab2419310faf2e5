import type { Call, Handler, Routes } from '../../frame/routes'
import type { Sessions } from '../sessions'

/** A request that the gateway refuses with a code of its own. */
export class GatewayFailure extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message)
  }
}

const success = (data: unknown) => ({ code: '000000', message: 'success', data: data ?? null })

/**
 * Puts routes behind the REST gateway: prefix, envelope and tokens. Those named in `withoutTeacher`
 * also answer at the same path with `/cdt`, where nobody needs to be signed in. `onChange` runs after every request
 * that may have changed something.
 */
export function behindGateway(
  sessions: Sessions,
  onChange: () => void,
  routes: Routes,
  withoutTeacher: Routes = {},
): Routes {
  const answer = (handler: Handler, needsTeacher: boolean) => async (call: Call) => {
    try {
      checkTokens(sessions, call, needsTeacher)
      const data = await handler(call)
      if (call.request.method !== 'GET') onChange()
      return success(data)
    } catch (error) {
      if (error instanceof GatewayFailure) return { code: error.code, message: error.message, data: null }
      throw error
    }
  }

  const wrapped: Routes = {}
  for (const [endpoint, handler] of Object.entries({ ...routes, ...withoutTeacher })) {
    const [method, path] = endpoint.split(' ')
    wrapped[`${method} ${path.startsWith('/desktop-gateway/') ? '' : '/quendal-gateway'}${path}`] = answer(
      handler,
      true,
    )
  }
  for (const [endpoint, handler] of Object.entries(withoutTeacher)) {
    wrapped[`${endpoint.replace(' ', ' /quendal-gateway')}/cdt`] = answer(handler, false)
  }
  return wrapped
}

function checkTokens(sessions: Sessions, { headers }: Call, needsTeacher: boolean) {
  if (needsTeacher && !sessions.isLive(String(headers['x-auth-token'] ?? ''))) {
    throw new GatewayFailure('010005', '用户登录已失效')
  }
  if (sessions.staleDeviceTokens.has(String(headers['x-device-token'] ?? ''))) {
    throw new GatewayFailure('000601', '设备TOKEN已过期')
  }
}
