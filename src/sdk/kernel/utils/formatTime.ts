/** Writes a date by a pattern such as "MM/dd/yyyy HH:mm:ss". Only the first run of each letter is replaced. */
export function formatTime(date: Date, pattern: string): string {
  const parts: [letters: RegExp, value: number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/H+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/S+/, date.getMilliseconds()],
  ]
  const withYear = pattern.replace(/y+/, (run) => String(date.getFullYear()).padStart(4, '0').slice(-run.length))
  return parts.reduce(
    (text, [letters, value]) =>
      text.replace(letters, (run) => (run.length === 1 ? String(value) : String(value).padStart(2, '0').slice(-2))),
    withYear,
  )
}
