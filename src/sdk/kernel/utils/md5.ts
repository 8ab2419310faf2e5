import { md5 as hash } from 'js-md5'

/** In hexadecimal. */
export function md5(content: string | ArrayBuffer | Uint8Array): string {
  return hash(content)
}

export async function getHashFromBlob(blob: Blob): Promise<string> {
  return md5(await blob.arrayBuffer())
}
