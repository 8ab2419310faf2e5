import type { EncryptedRequest } from '@shared/exposed'
import { constants, createCipheriv, createDecipheriv, createPublicKey, publicEncrypt, randomBytes } from 'node:crypto'

// The service speaks this mode, which needs no initial vector.
const cipher = 'aes-256-ecb'

/** Encrypts a request under a key of its own, which only the service can read. `publicKey` is base64 of its DER form. */
export function encryptRequestParams(text: string, publicKey: string): EncryptedRequest {
  const key = randomBytes(32)
  const aes = createCipheriv(cipher, key, null)
  const service = createPublicKey({ key: Buffer.from(publicKey, 'base64'), format: 'der', type: 'spki' })
  return {
    aesKey: key.toString('base64'),
    aesData: Buffer.concat([aes.update(text, 'utf8'), aes.final()]).toString('base64'),
    encKey: publicEncrypt({ key: service, padding: constants.RSA_PKCS1_PADDING }, key).toString('base64'),
  }
}

export function decryptResponseData(aesKey: string, data: string): string {
  const aes = createDecipheriv(cipher, Buffer.from(aesKey, 'base64'), null)
  return Buffer.concat([aes.update(data, 'base64'), aes.final()]).toString('utf8')
}
