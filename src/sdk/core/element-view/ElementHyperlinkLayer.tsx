/*
 * While playing, a press and a release close together on the children follow the element's link.
 * `press` and `release` share the start point, and the link is read from the model at each render.
 * Live drawings also get a badge with the link's tooltip and an editor that waits for a request
 * carrying this element's id. Pure drawings and shadow copies get neither, so one element doesn't
 * show two badges or open two dialogs.
 */
import { useContext, useEffect, useMemo, useRef, useState, type MouseEvent, type ReactNode } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import type { Point } from '../../kernel/base/PositionInfo'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import type { ElementModel } from '../../model/ElementModel'
import './ElementHyperlinkLayer.css'
import { HyperlinkEditorModal } from './HyperlinkEditorModal'
import { useIsShadowCopy } from './ShadowCopy'

/** A pointer that moves further drags the element. */
const CLICK_RANGE = 5

/** Follows the element's link while playing, shows that there is one, and hosts the dialog that edits it. */
export function ElementHyperlinkLayer({ model, children }: { model: ElementModel; children?: ReactNode }) {
  const { isPure } = useContext(ContainerPureContext)
  const isShadowCopy = useIsShadowCopy()
  const isPlaying = useService(IConfigService).getEditMode() === 'play'
  const hyperlinkService = useService(IHyperlinkService)
  // A ref keeps the point from press to release without causing a render. Undefined means that no
  // press is under way.
  const pressed = useRef<Point>(undefined)

  const link = model.integrationMap.hyperlink
  // A missing link ends up as the empty string, which makes `release` return early.
  const url = (link.hasHyperlinkOnElementModel() && link.getHyperlinkUrl('element')) || ''

  const press = ({ clientX, clientY }: MouseEvent) => {
    pressed.current = { x: clientX, y: clientY }
  }
  const release = ({ clientX, clientY }: MouseEvent) => {
    // The start is cleared before the checks, so each press counts for one release at most, and a
    // release whose press began elsewhere does nothing.
    const start = pressed.current
    pressed.current = undefined
    if (!start || !url || !isPlaying) return
    // The axes are compared apart and strictly: from (100, 100) a release at (104, 104) is still a
    // click, one at (105, 100) is a drag.
    const isClick = Math.abs(clientX - start.x) < CLICK_RANGE && Math.abs(clientY - start.y) < CLICK_RANGE
    if (isClick) void hyperlinkService.handleHyperlinkAction(url)
  }

  // The other drawings of the element have no life of their own.
  const isLive = !isPure && !isShadowCopy
  return (
    <>
      <div onMouseDown={press} onMouseUp={release}>
        {children}
      </div>
      {isLive && link.hasHyperlinkOnElementModel() && <HyperlinkBadge url={url} elementId={model.id} />}
      {isLive && <HyperlinkEditor model={model} />}
    </>
  )
}

function HyperlinkBadge({ url, elementId }: { url: string; elementId: string }) {
  const hyperlinkService = useService(IHyperlinkService)
  // The url is resolved again for a new url, element or service; other renders ask the same action
  // for its tooltip.
  const action = useMemo(
    () => hyperlinkService.resolveUrlOfSaveInfo(url, elementId).createAction(),
    [hyperlinkService, url, elementId],
  )
  return (
    <div className="orvu-hyperlink-badge">
      <img className="hyperlink-img" src={sdkAssets.orvu_images_common_ic_hyperlink} alt="超链接" />
      <span className="hyperlink-tooltip">{action.retrieveTooltip()}</span>
    </div>
  )
}

/** Opens when a menu or shortcut asks for it. */
function HyperlinkEditor({ model }: { model: ElementModel }) {
  const hyperlinkService = useService(IHyperlinkService)
  const [isOpen, setOpen] = useState(false)
  useEffect(() => {
    // Requests for other elements arrive here too, hence the comparison of ids.
    const subscription = hyperlinkService.onOpenHyperlinkModal((id) => {
      if (id === model.id) setOpen(true)
    })
    return () => subscription.dispose()
  }, [hyperlinkService, model])

  // This comes after the hooks, so a closed editor keeps listening. Closing unmounts the modal and
  // drops its drafts.
  if (!isOpen) return null
  return (
    <HyperlinkEditorModal
      elementId={model.id}
      hyperlinkUrl={model.integrationMap.hyperlink.getHyperlinkUrl('focusLayer') ?? ''}
      elementModel={model}
      onCancel={() => setOpen(false)}
    />
  )
}
