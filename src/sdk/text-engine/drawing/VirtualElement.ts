import { Rect } from '../values/geometry'

let lastId = 0

/** Describes a page element, which `Render` makes once and fills anew on each call. */
export class VirtualElement implements Iterable<VirtualElement> {
  readonly Id = `virtual-element-${++lastId}`
  Content = ''
  CSSStyleDeclaration: Record<string, string> | null = null
  /** For the caller: rendering applies none of these. */
  Bounds = new Rect()
  Width?: number
  Height?: number
  Position = 'relative'
  private element: HTMLElement | SVGElement | null = null
  private readonly children = new Map<string, VirtualElement>()
  private readonly tag: string
  private readonly isSvg: boolean

  constructor(tag = 'span', isSvg = false) {
    this.tag = tag
    this.isSvg = isSvg
  }

  get Element(): HTMLElement | SVGElement | null {
    return this.element
  }

  get VisualChildren(): VirtualElement[] {
    return [...this.children.values()]
  }

  [Symbol.iterator](): Iterator<VirtualElement> {
    return this.children.values()
  }

  AddChild(child: VirtualElement): true {
    this.children.set(child.Id, child)
    return true
  }

  RemoveChild(child: VirtualElement): true {
    this.children.delete(child.Id)
    return true
  }

  /** Children take the place of the content. */
  Render(): HTMLElement | SVGElement {
    this.element ??= this.isSvg
      ? document.createElementNS('http://www.w3.org/2000/svg', this.tag as 'g')
      : document.createElement(this.tag)
    if (!this.isSvg) this.element.textContent = this.Content
    Object.assign(this.element.style, this.CSSStyleDeclaration)
    if (this.children.size) this.element.replaceChildren(...this.VisualChildren.map((child) => child.Render()))
    return this.element
  }

  /** The copy has no element yet and shares the styles. */
  Clone(): VirtualElement {
    const copy = new VirtualElement(this.tag, this.isSvg)
    copy.Content = this.Content
    copy.CSSStyleDeclaration = this.CSSStyleDeclaration
    for (const child of this) copy.AddChild(child.Clone())
    return copy
  }
}
