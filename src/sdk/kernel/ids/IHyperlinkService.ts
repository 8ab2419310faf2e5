import type { ReactNode } from 'react'
import type { ElementModel } from '../../model/ElementModel'
import type { Event } from '../base/Emitter'
import type { ServiceId } from '../di/container'

export interface HyperlinkAction {
  /** The form for the courseware file. */
  retrieveUrlForSaveInfo(): string
  execute(): Promise<void>
  retrieveTooltip(): ReactNode
  transformActionQueryParamsToOrvuRuntime(): HyperlinkRuntimeParams
}

export interface HyperlinkRuntimeParams {
  /** Model id of the target slide; empty when it is gone. */
  slideId?: string
  url?: string
}

/** A stored link, resolved. Without a link `actionName` is empty. */
export interface ResolvedHyperlink {
  actionName: string
  params: Record<string, unknown>
  runtimeParams: HyperlinkRuntimeParams
  action: HyperlinkAction
  createAction(): HyperlinkAction
  retrieveUrlForSaveInfo(): string
}

/** Links of elements to slides and web pages. */
export interface IHyperlinkService {
  onOpenHyperlinkModal: Event<string>
  fireOpenHyperlinkModal(elementId: string): void
  canAttachHyperlink(elements: ElementModel[]): boolean
  attachHyperlink(element: ElementModel, hyperlink: ResolvedHyperlink): void
  deleteHyperlink(elements: ElementModel[]): void
  containHyperlink(elements: ElementModel[]): boolean
  handleHyperlinkAction(url: string): Promise<void>
  isValidUrl(url: string): boolean
  resolveUrlOfSaveInfo(url: unknown, elementId?: string): ResolvedHyperlink
  generateHyperlink(actionName: string, params: Record<string, unknown>, elementId?: string): ResolvedHyperlink
  /** The model id of the slide that the text links to. */
  resolveHyperlinkJumpSlideId(url: string): string | null
}
export const IHyperlinkService: ServiceId<IHyperlinkService> = Symbol('IHyperlinkService')
