import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** `body` is exactly what is sent, `timestamp` in milliseconds. */
export function Sign(body: string, timestamp: number): string {
  const { coursewareSigningKey = '' } = orvuDepsContainer.get(IConfigService).config.options ?? {}
  const message = `body=${encodeURIComponent(body).toLowerCase()}&x-auth-timestamp=${timestamp}`
  return bytesToHex(hmac(sha256, utf8ToBytes(coursewareSigningKey), utf8ToBytes(message)))
}

export function signatureHeaders(body: string): Record<string, string> {
  const timestamp = Date.now()
  return { 'x-auth-sign': Sign(body, timestamp), 'x-auth-timestamp': String(timestamp) }
}
