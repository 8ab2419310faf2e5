/** The list that a JSON text holds, or an empty one. */
export function parseTextList(text?: string | null): string[] {
  try {
    const list: unknown = JSON.parse(text ?? '')
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}
