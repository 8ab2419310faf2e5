/** Names may come percent-encoded. One that can't be decoded has a percent sign of its own and stays. */
export function decodeFileName(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}
