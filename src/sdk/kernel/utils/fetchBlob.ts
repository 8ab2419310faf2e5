/** Fetches past the cache. An error page is no picture: a status that isn't ok fails like a lost connection. */
export async function imageUrl2Blob(address: string): Promise<Blob> {
  const response = await fetch(address, { mode: 'cors', cache: 'no-cache' })
  if (!response.ok) throw new Error(`${address} could not be fetched: status ${response.status}.`)
  return response.blob()
}

const fetched = new Map<string, Blob>()

export function getBlobFromUrl(address: string, withBuffer: false): Promise<{ blob: Blob }>
export function getBlobFromUrl(address: string, withBuffer?: boolean): Promise<{ blob: Blob; arrayBuffer: ArrayBuffer }>
/**
 * Fetches each address once a page. Only the blob is kept, which the browser may hold on disk; its bytes would stay in
 * memory for every picture and video.
 */
export async function getBlobFromUrl(address: string, withBuffer = true) {
  let blob = fetched.get(address)
  if (!blob) {
    blob = await imageUrl2Blob(address)
    fetched.set(address, blob)
  }
  return withBuffer ? { blob, arrayBuffer: await blob.arrayBuffer() } : { blob }
}
