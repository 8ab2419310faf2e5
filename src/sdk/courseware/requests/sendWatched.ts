/** Posts a form as `fetch` does, which can't tell how far it has got. */
export function sendWatched(url: string, form: FormData, handleProgress: () => void, signal?: AbortSignal) {
  return new Promise<Response>((resolve, reject) => {
    signal?.throwIfAborted()
    const request = new XMLHttpRequest()
    request.upload.onprogress = handleProgress
    request.onload = () => resolve(new Response(request.responseText || null, request))
    request.onerror = () => reject(new TypeError('The connection was lost during an upload.'))
    request.onabort = () => reject(signal?.reason)
    signal?.addEventListener('abort', () => request.abort())
    request.open('POST', url)
    request.send(form)
  })
}
