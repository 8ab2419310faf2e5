/** CSS properties by name. They are written in their order. */
export type StyleProperties = Record<string, string | number>

export function createElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  style: StyleProperties,
  className?: string,
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag)
  if (className) element.className = className
  applyStyle(element, style)
  return element
}

/** For elements that each text has: to copy a ready one takes a fraction of the time that making one does. */
export function elementMaker(style: StyleProperties, className: string): () => HTMLElement {
  let ready: HTMLElement | undefined
  return () => (ready ??= createElement('div', style, className)).cloneNode() as HTMLElement
}

export function createSvgElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
  style: StyleProperties,
  attributes: Record<string, string | number> = {},
): SVGElementTagNameMap[Tag] {
  const element = document.createElementNS('http://www.w3.org/2000/svg', tag)
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value))
  applyStyle(element, style)
  return element
}

export function applyStyle({ style }: ElementCSSInlineStyle, properties: StyleProperties) {
  for (const [name, value] of Object.entries(properties)) style.setProperty(name, String(value))
}

export const cssUrl = (address: string) => `url("${address.replace(/["\\]/g, '\\$&')}")`
