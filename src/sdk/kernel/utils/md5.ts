import { md5 as hash } from 'js-md5'

/** In hexadecimal. */
export function md5(content: string | ArrayBuffer | Uint8Array): string {
  return hash(content)
}

/** Large files would hold up the page if they were hashed at one go. */
const CHUNK_BYTES = 2 ** 18

export async function getHashFromBlob(blob: Blob): Promise<string> {
  const digest = hash.create()
  for (let start = 0; start < blob.size; start += CHUNK_BYTES)
    digest.update(await blob.slice(start, start + CHUNK_BYTES).arrayBuffer())
  return digest.hex()
}
