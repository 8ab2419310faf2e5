import type { ComponentType } from 'react'
import type { ServiceId } from '../di/container'

export enum PropertyPanelTarget {
  Element = 0,
  /** Shown when nothing is selected. */
  Slide = 1,
}

/** The wider a panel's use, the further back its tab. */
export enum PropertyPanelRefresh {
  All = 0,
  Partial = 1,
  Single = 2,
}

export interface PropertyPanelAdapterLike {
  update(): void
}

export interface PropertyPanelEntry {
  key: string
  name: string
  // The view gets the panel's own adapter.
  // oxlint-disable-next-line typescript/no-explicit-any
  component: ComponentType<any>
  category: PropertyPanelTarget
  level?: PropertyPanelRefresh
  isShow?(context: object, selectedElementIds: string[]): boolean
  /** Called once, with a function that brings this panel to the front. */
  activated?(activate: () => void): void
  adapter?: new () => PropertyPanelAdapterLike
}

export interface PropertyPanelTab extends Pick<PropertyPanelEntry, 'key' | 'name' | 'component'> {
  adapter?: PropertyPanelAdapterLike
}

/** Observable: a view that reads it is drawn again when it changes. */
export interface IPropertyPanelStore {
  tabs: PropertyPanelTab[]
  currentTab: string
  updateTabs(tabs: PropertyPanelTab[]): boolean
  updateCurrentTab(key: string): boolean
}

/** The settings beside the stage for what is selected. The host draws them. */
export interface IPropertyPanelProvider {
  register(entry: PropertyPanelEntry): void
  getStore(): IPropertyPanelStore
  activatePanel(key: string): void
  refreshPanel(selectedElementIds: string[]): void
  updateActivatedPanel(): void
}
export const IPropertyPanelProvider: ServiceId<IPropertyPanelProvider> = Symbol('IPropertyPanelProvider')

/** Part of what separately built components import; nothing is bound to it. */
export const IPropertyPanelAdapter: ServiceId<PropertyPanelAdapterLike> = Symbol('IPropertyPanelAdapter')
