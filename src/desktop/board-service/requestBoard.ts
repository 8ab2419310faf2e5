import type { Logger } from '@shared/logger'

/** What the board service can do. `:id` is the board. */
export const VxLocalHttpSetting = {
  PostShowboardById: ['POST', '/api/showboard/:id'],
  GetHideboardById: ['GET', '/api/hideboard/:id'],
  GetCloseboardById: ['GET', '/api/closeboard/:id'],
  GetExit: ['GET', '/api/exit'],
  PostSwitchmodeById: ['POST', '/api/switchmode/:id'],
  GetClearById: ['GET', '/api/clear/:id'],
  GetUndoById: ['GET', '/api/undo/:id'],
  GetRedoById: ['GET', '/api/redo/:id'],
  PostSetconfigById: ['POST', '/api/setconfig/:id'],
  PostSetinitconfigById: ['POST', '/api/setinitconfig/:id'],
  GetClearslidesById: ['GET', '/api/clearslides/:id'],
  PostGotoslideById: ['POST', '/api/gotoslide/:id'],
  PostTakeimageById: ['POST', '/api/takeimage/:id'],
  GetCheckdevice: ['GET', '/api/checkdevice'],
  PostUpdatecursorById: ['POST', '/api/updatecursor/:id'],
  GetCheckhealth: ['GET', '/api/checkhealth'],
} as const

export type VxLocalHttp = keyof typeof VxLocalHttpSetting

const answerWithinMs = 10_000

export async function requestBoard(
  baseUrl: string,
  name: VxLocalHttp,
  params: Record<string, unknown>,
  logger: Logger,
) {
  const [method, path] = VxLocalHttpSetting[name]
  const url = baseUrl + fillPath(path, params)
  // Loaded late: only machines with a board service need it.
  const { default: axios } = await import('axios')
  try {
    const response = await axios.request({
      method,
      url,
      // The service reads its parameters from the body, also those of a GET.
      data: JSON.stringify(params),
      headers: { 'Content-Type': 'application/json;charset=utf-8' },
      timeout: answerWithinMs,
      proxy: false,
    })
    logger.info('[vx request]', method, url, params, response.data)
    return response
  } catch (error) {
    logger.error('[vx error]', method, url, params, (error as Error).message)
    throw error
  }
}

function fillPath(path: string, params: Record<string, unknown>) {
  return path.replace(/(?<=\/):(\w+)/g, (segment, name) =>
    Object.hasOwn(params, name) ? encodeURIComponent(String(params[name])) : segment,
  )
}
