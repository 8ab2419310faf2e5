/** Whether a text is a list of elements, as the page itself copies them. */
export function isInnerType(text?: string): boolean {
  if (!text) return false
  try {
    return Boolean(JSON.parse(text)?.[0]?._type)
  } catch {
    return false
  }
}
