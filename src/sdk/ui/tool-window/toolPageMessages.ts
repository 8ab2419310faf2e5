/** What a tool page posts: a text of JSON with `name` and `params`, or a record with its payload under the name. */
export type IframeModalMessage = string | Record<string, unknown>

/** Nothing for what isn't a message. */
export function readMessage(data: unknown): Record<string, unknown> | undefined {
  const message = typeof data === 'string' ? parseJson(data) : data
  return typeof message === 'object' && message !== null ? (message as Record<string, unknown>) : undefined
}

function parseJson(text: unknown): unknown {
  try {
    return JSON.parse(text as string)
  } catch {
    return undefined
  }
}

const firstParam = ({ params }: Record<string, unknown>): unknown => (Array.isArray(params) ? params[0] : undefined)

/** The page that the tool wants opened. */
export function hyperlinkOf(message: Record<string, unknown>): string | undefined {
  const address = message.name === 'OpenHyperlink' ? firstParam(message) : message.OpenHyperlink
  return typeof address === 'string' && address ? address : undefined
}

/** Whether the tool page holds edits that closing would lose; nothing when the message is about something else. */
export function editStateOf(message: Record<string, unknown>): boolean | undefined {
  if (message.name !== 'SetEditState' && message.name !== 'SetEditStatus') return undefined
  return Boolean(parseJson(firstParam(message)))
}
