/*
 * Connects elements, stored link strings and the actions that follow them. Stored text is split
 * into its parts, turned into a `ResolvedHyperlink` and executed through that object's action;
 * links set by the user are built by name and written to the element in their stored form. Changes
 * to elements run inside `recordStep`, so they can be undone. Text that can't be read as a link
 * yields an `EmptyHyperlink` instead of an error.
 */
import { Emitter } from '../../kernel/base/Emitter'
import { injectable, orvuDepsContainer } from '../../kernel/di/container'
import type { IHyperlinkService, ResolvedHyperlink } from '../../kernel/ids/IHyperlinkService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ElementModel } from '../../model/ElementModel'
import { recordStep } from '../history/recordStep'
import { EmptyHyperlink, Hyperlink } from './Hyperlink'
import { innerResolveUrl, isActionScheme, isWebScheme } from './storedHyperlink'

const linkOf = ({ integrationMap }: ElementModel) => integrationMap?.hyperlink

@injectable()
export class HyperlinkService implements IHyperlinkService {
  private openHyperlinkModal = new Emitter<string>()
  onOpenHyperlinkModal = this.openHyperlinkModal.event

  canAttachHyperlink(elements: ElementModel[]) {
    // An element without a hyperlink integration makes the answer false; an empty list gives true.
    return elements.every((element) => linkOf(element)?.canAttachHyperlink())
  }

  containHyperlink(elements: ElementModel[]) {
    return elements.every((element) => linkOf(element)?.containAnyHyperlink())
  }

  attachHyperlink(element: ElementModel, hyperlink: ResolvedHyperlink) {
    recordStep(() => linkOf(element)?.updateHyperlink(hyperlink.retrieveUrlForSaveInfo()))
  }

  deleteHyperlink(elements: ElementModel[]) {
    if (!Array.isArray(elements)) return
    // One step for the whole list, so a single undo brings back the links of several elements.
    recordStep(() => elements.forEach((element) => linkOf(element)?.deleteHyperlink()))
  }

  async handleHyperlinkAction(url: string) {
    if (!this.isValidUrl(url)) return
    try {
      // Awaited inside the `try`, so that a failure in the action, such as a slide that was
      // deleted, becomes an alert rather than a rejected promise.
      await this.resolveUrlOfSaveInfo(url).createAction().execute()
    } catch (error) {
      window.alert(error instanceof Error ? error.message : error)
    }
  }

  fireOpenHyperlinkModal(elementId: string) {
    this.openHyperlinkModal.fire(elementId)
  }

  innerResolveUrl(url: string) {
    return innerResolveUrl(url)
  }

  isValidUrl(url: string) {
    const { scheme = '' } = innerResolveUrl(url) ?? {}
    return isActionScheme(scheme) || isWebScheme(scheme)
  }

  resolveUrlOfSaveInfo(url: unknown): ResolvedHyperlink {
    const stored = typeof url === 'string' ? innerResolveUrl(url) : undefined
    // The whole string is the address here, so it is passed on and not just the parsed value.
    if (stored && isWebScheme(stored.scheme)) return new Hyperlink('Http', { url })
    if (stored && isActionScheme(stored.scheme)) return new Hyperlink(stored.action, { [stored.key]: stored.value })
    return new EmptyHyperlink()
  }

  generateHyperlink(actionName: string, { url, slideId }: Record<string, unknown>): ResolvedHyperlink {
    if (actionName === 'Http') return new Hyperlink('Http', { url })
    if (actionName === 'SlideJump') return new Hyperlink('SlideJump', { slideId, isOrvuSlideId: true })
    return new EmptyHyperlink()
  }

  resolveHyperlinkJumpSlideId(url: string) {
    const dataId = /qzaction:\/\/SlideJump\?slideId=([\w|-]+)/.exec(url)?.[1]
    if (!dataId) return null
    try {
      const stage = orvuDepsContainer.get(IStageService)
      const slideId = stage.getSlideIdBySaveInfoId(dataId)
      // An id that resolves may still belong to a slide that has left the stage, so it counts only
      // if the stage lists it.
      return stage.getSlideIds().includes(slideId) ? slideId : null
    } catch {
      // There is no such slide.
      return null
    }
  }
}
