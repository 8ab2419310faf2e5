const secretName = /token|password|secret|appkey|ticket|phone/i

/** Messages between teacher and students that hold what a person types, copies or says. */
const privateMethod =
  /^(teacher|student)\.(remoteControl\.(keyboardMouse|clipboard\.)|discussion\.sendMessage$|classroom\.interaction\.notifySubmitAnswer$)/
const contentName = /^(params?|data)$/

/**
 * A copy for the log, with tokens, passwords, keys and phone numbers hidden. Of messages with private content, at any
 * depth, only the method stays.
 */
export function maskSecrets(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(maskSecrets)
  if (typeof value !== 'object' || value === null) return value
  const { method } = value as { method?: unknown }
  const isPrivate = typeof method === 'string' && privateMethod.test(method)
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => {
      const isHidden = secretName.test(name) || (isPrivate && contentName.test(name))
      return [name, isHidden && member ? '***' : maskSecrets(member)]
    }),
  )
}
