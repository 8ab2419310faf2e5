const secretName = /token|password|secret|appkey|ticket|phone/i

/** A copy for the log, with tokens, passwords, keys and phone numbers hidden. */
export function maskSecrets(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(maskSecrets)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      secretName.test(name) && member ? '***' : maskSecrets(member),
    ]),
  )
}
