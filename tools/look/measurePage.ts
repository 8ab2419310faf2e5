/** Runs in a page: what of it is hard to hit, hard to read or cut off. Needs nothing from outside. */
export function measurePage(): string[] {
  const leastHitPx = 32
  const leastContrast = 4.5
  const found = new Set<string>()
  const actives =
    'button, a, input, select, textarea, summary, label, [role=button], [role=checkbox], [role=radio], [role=tab], [role=switch], [role=menuitem], [role=option]'

  const inWindow = (x: number, y: number) => x >= 0 && y >= 0 && x < innerWidth && y < innerHeight
  const name = (element: Element) => {
    const text = element.getAttribute('aria-label') || element.textContent?.trim() || element.getAttribute('title')
    return `${element.tagName.toLowerCase()}.${String(element.getAttribute('class') ?? '').split(' ')[0]} “${(text ?? '').slice(0, 20)}”`
  }
  const isOff = (element: Element) => element.closest('[aria-disabled=true], :disabled, [class*=disabled]') !== null
  const isSeen = (element: Element) => element.checkVisibility({ opacityProperty: true, visibilityProperty: true })

  /** What takes the press: a tick or a tab often leaves it to the tile or the row around it. */
  function takerOf(element: Element) {
    let taker = element.closest('label, .ant-input-affix-wrapper, .ant-select') ?? element
    if (!element.matches('[role=tab], [role=radio], [role=checkbox], label, input')) return taker
    while (taker.parentElement && getComputedStyle(taker.parentElement).cursor === 'pointer')
      taker = taker.parentElement
    return taker
  }

  /** How far a control reacts around its middle, in one direction and its opposite together. */
  function reach(taker: Element, x: number, y: number, dx: number, dy: number) {
    let length = 1
    for (const sign of [-1, 1]) {
      for (let step = 1; step <= leastHitPx; step++) {
        const [px, py] = [x + sign * step * dx, y + sign * step * dy]
        // At the edge of the screen nobody misses.
        if (inWindow(px, py) && !taker.contains(document.elementFromPoint(px, py))) break
        length++
      }
    }
    return length
  }

  /** Scrolled on, it gets the room that it lacks at the edge. */
  function isAtScrollEdge(element: Element, y: number) {
    for (let box = element; box !== document.body; box = box.parentElement!) {
      if (!/auto|scroll/.test(getComputedStyle(box).overflowY) || box.scrollHeight <= box.clientHeight) continue
      const { top, bottom } = box.getBoundingClientRect()
      return y < top + leastHitPx / 2 || y > bottom - leastHitPx / 2
    }
    return false
  }

  function measureHits() {
    for (const element of document.querySelectorAll(actives)) {
      // Where one aims.
      const box = (element.querySelector('svg, img') ?? element).getBoundingClientRect()
      const [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
      if (!box.width || !inWindow(x, y) || !isSeen(element) || isOff(element) || isAtScrollEdge(element, y)) continue
      // Covered by a dialog, or a link in a sentence.
      if (!element.contains(document.elementFromPoint(x, y)) || getComputedStyle(element).display === 'inline') continue
      const taker = takerOf(element)
      const [width, height] = [reach(taker, x, y, 1, 0), reach(taker, x, y, 0, 1)]
      // Edges lie between pixels.
      if (Math.min(width, height) < leastHitPx - 2) found.add(`reacts in ${width} x ${height} px: ${name(element)}`)
    }
  }

  type Colour = [number, number, number, number]
  const parse = (colour: string): Colour => {
    const [r = 0, g = 0, b = 0, a = 1] = (colour.match(/[\d.]+/g) ?? []).map(Number)
    return [r, g, b, a]
  }
  const over = ([r, g, b, a]: Colour, below: Colour): Colour => {
    const mix = (top: number, bottom: number) => top * a + bottom * (1 - a)
    return [mix(r, below[0]), mix(g, below[1]), mix(b, below[2]), 1]
  }
  /** Nothing where a picture lies below the text. */
  function groundOf(element: Element | null): Colour | undefined {
    if (!element) return [255, 255, 255, 1]
    const { backgroundColor, backgroundImage } = getComputedStyle(element)
    if (backgroundImage !== 'none') return undefined
    const colour = parse(backgroundColor)
    if (colour[3] === 1) return colour
    const below = groundOf(element.parentElement)
    return below && over(colour, below)
  }
  const light = (colour: Colour) => {
    const [r, g, b] = colour.map((part) =>
      part / 255 <= 0.04045 ? part / 255 / 12.92 : ((part / 255 + 0.055) / 1.055) ** 2.4,
    )
    return 0.2126 * r + 0.7152 * g + 0.0722 * b
  }

  function measureTexts() {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) {
      const element = texts.currentNode.parentElement!
      if (
        !texts.currentNode.nodeValue?.trim() ||
        element.closest('svg, script, style') ||
        !isSeen(element) ||
        isOff(element)
      )
        continue
      const range = document.createRange()
      range.selectNodeContents(texts.currentNode)
      const box = range.getBoundingClientRect()
      const hit = document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2)
      if (!box.width || !hit || !(element.contains(hit) || hit.contains(element))) continue
      // The player's green tool says by its fill and its icon that it is active.
      const ground = element.closest('.orvu-tool-item[data-active]') ? undefined : groundOf(element)
      if (ground) {
        const [one, other] = [light(over(parse(getComputedStyle(element).color), ground)), light(ground)]
        const contrast = (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05)
        if (contrast < leastContrast) found.add(`contrast ${contrast.toFixed(1)}: ${name(element)}`)
      }
      measureCut(element, box)
    }
  }

  /** A text may end in "…" or be scrolled to, but not just stop. */
  function measureCut(element: Element, text: DOMRect) {
    for (let box = element; box !== document.body; box = box.parentElement!) {
      const { overflowX, overflowY, textOverflow, display } = getComputedStyle(box)
      if (/auto|scroll/.test(overflowX + overflowY) || textOverflow === 'ellipsis' || display === '-webkit-box') return
      if (overflowX === 'visible' && overflowY === 'visible') continue
      const { left, right, top, bottom } = box.getBoundingClientRect()
      if (text.left < left - 2 || text.right > right + 2 || text.top < top - 4 || text.bottom > bottom + 4) {
        found.add(`cut off: ${name(element)}`)
        return
      }
    }
  }

  // What still grows or fades in is smaller and paler than it will be.
  for (const animation of document.getAnimations()) {
    if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish()
  }
  measureHits()
  measureTexts()
  return [...found]
}
