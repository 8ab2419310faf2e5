import type { MarkerCharVisual, ParagraphLayoutData } from '../layout/lineRecords'
import type { Dictionary, List } from '../values/collections'
import { KnownLayer } from '../values/enums'
import { LayerBase } from './LayerBase'
import { createElement } from './pageElements'

/** The bullets and numbers. An element stays while its marker does. */
export class MarkerLayer extends LayerBase {
  private wrappers = new Map<MarkerCharVisual, HTMLElement>()
  private wrapperOfParagraph: (HTMLElement | undefined)[] = []

  constructor() {
    super(KnownLayer.Marker, 'marker-layer')
  }

  /** Columns from right to left count from the right edge: `xOffset` leads there. */
  LayoutMarkerVisuals(paragraphs: List<ParagraphLayoutData>, xOffset: number) {
    const wrappers = new Map<MarkerCharVisual, HTMLElement>()
    this.wrapperOfParagraph = paragraphs.toArray().map(({ MarkerVisual: marker }) => {
      if (!marker?.Bounds) return undefined
      const wrapper = this.wrappers.get(marker) ?? this.createWrapper(marker)
      wrapper.style.left = `${marker.Bounds.X + xOffset}px`
      wrapper.style.top = `${marker.Bounds.Y}px`
      wrappers.set(marker, wrapper)
      return wrapper
    })
    for (const [marker, wrapper] of this.wrappers) if (!wrappers.has(marker)) wrapper.remove()
    this.wrappers = wrappers
  }

  /** By paragraph index. */
  UpdateMarkerOpacity(opacities: Dictionary<number, number>) {
    for (const { key, value } of opacities) {
      const wrapper = this.wrapperOfParagraph[key]
      if (wrapper) wrapper.style.opacity = String(value)
    }
  }

  private createWrapper({ CharViewElement, EffectCharViews }: MarkerCharVisual): HTMLElement {
    const wrapper = createElement('div', { position: 'absolute' })
    if (EffectCharViews.any()) wrapper.append(...EffectCharViews)
    else if (CharViewElement) wrapper.append(CharViewElement)
    this.Container.append(wrapper)
    return wrapper
  }
}
