import { useContext, useRef, useState, type MouseEvent } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import { watchPress, type PressWatch } from '../../kernel/utils/watchPress'
import type { ElementModel } from '../../model/ElementModel'
import './ElementHyperlink.css'
import { useIsShadowCopy } from './ShadowCopy'

const linkOf = ({ integrationMap: { hyperlink } }: ElementModel) =>
  (hyperlink.hasHyperlinkOnElementModel() && hyperlink.getHyperlinkUrl('element')) || ''

/** Clicks that a member of a linked group has taken for its own link. */
const taken = new WeakSet<Event>()

/** While playing, a click on the element follows its link, and one on a linked word only that of the word. */
export function useLinkClicks(model: ElementModel) {
  const hyperlinkService = useService(IHyperlinkService)
  const isPlaying = useService(IConfigService).getEditMode() === 'play'
  const press = useRef<PressWatch>()
  if (!isPlaying || !linkOf(model)) return undefined
  return {
    onMouseDown({ nativeEvent }: MouseEvent) {
      if (nativeEvent.button === 0) press.current = watchPress(nativeEvent)
    },
    onMouseUp({ nativeEvent }: MouseEvent) {
      const isClick = press.current?.isClick()
      press.current = undefined
      if (!isClick || taken.has(nativeEvent) || model.ctrlElement.containsInnerHyperlink(nativeEvent)) return
      taken.add(nativeEvent)
      void hyperlinkService.handleHyperlinkAction(linkOf(model))
    },
  }
}

/** Shows that the element has a link, and where it leads. A click on it is one on the element. */
export function HyperlinkBadge({ model }: { model: ElementModel }) {
  const { isPure } = useContext(ContainerPureContext)
  // The other drawings of the element have no life of their own.
  const isCopy = useIsShadowCopy() || isPure
  return isCopy ? null : <Badge model={model} />
}

function Badge({ model }: { model: ElementModel }) {
  const hyperlinkService = useService(IHyperlinkService)
  const isPlaying = useService(IConfigService).getEditMode() === 'play'
  // Slides move and go while the element stays as it is, so the link is looked up for each visit of the pointer.
  const [isHovered, setHovered] = useState(false)
  const [isAtEdge, setAtEdge] = useState(false)
  const url = linkOf(model)
  const hover = ({ currentTarget }: MouseEvent) => {
    setAtEdge(currentTarget.getBoundingClientRect().right + TOOLTIP_ROOM_PX > window.innerWidth)
    setHovered(true)
  }
  return (
    <div
      className={`orvu-hyperlink-badge ${isPlaying ? 'is-playing' : ''}`}
      onMouseEnter={hover}
      onMouseLeave={() => setHovered(false)}
    >
      <img className="hyperlink-img" src={sdkAssets.orvu_images_common_ic_hyperlink} alt="超链接" />
      {isHovered && (
        <span className={`hyperlink-tooltip ${isAtEdge ? 'is-at-edge' : ''}`}>
          {hyperlinkService.resolveUrlOfSaveInfo(url, model.id).createAction().retrieveTooltip()}
        </span>
      )}
    </div>
  )
}

/** The tooltip is at most so wide. */
const TOOLTIP_ROOM_PX = 350
