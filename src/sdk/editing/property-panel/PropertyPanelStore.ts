import { isEqual } from 'lodash-es'
import { action, makeObservable, observable, observableRef } from 'mobx'
import type { IPropertyPanelStore, PropertyPanelTab } from '../../kernel/ids/IPropertyPanelProvider'

const keysOf = (tabs: PropertyPanelTab[]) => tabs.map(({ key }) => key)

export class PropertyPanelStore implements IPropertyPanelStore {
  tabs: PropertyPanelTab[] = []
  /** Key of the tab in front. */
  currentTab = ''

  constructor() {
    // Views and adapters are kept as they are.
    makeObservable(this, {
      tabs: observableRef,
      currentTab: observable,
      updateTabs: action,
      updateCurrentTab: action,
    })
  }

  /** Answers whether these are other tabs. The same ones stay as they are. */
  updateTabs(tabs: PropertyPanelTab[]) {
    if (isEqual(keysOf(tabs), keysOf(this.tabs))) return false
    this.tabs = tabs
    return true
  }

  /** Answers whether there is such a tab. */
  updateCurrentTab(key: string) {
    if (!keysOf(this.tabs).includes(key)) return false
    this.currentTab = key
    return true
  }
}
