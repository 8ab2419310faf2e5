/** A sign of the page's icon font, by its name without "icon-". */
export function FontIcon({ name }: { name: string }) {
  return <i className={`demo-icon icon-${name}`} aria-hidden />
}
