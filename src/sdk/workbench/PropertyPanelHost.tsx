import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { useService } from '../kernel/di/useService'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IPropertyPanelProvider } from '../kernel/ids/IPropertyPanelProvider'

/** The settings of what is selected. Element types bring their panels along. */
export const PropertyPanelHost = observer(function PropertyPanelHost() {
  const components = useService(IComponentService)
  const panels = useService(IPropertyPanelProvider)
  useEffect(() => {
    for (const { propertyPanel } of components.getAllComponentsSync()) if (propertyPanel) panels.register(propertyPanel)
  }, [components, panels])

  const { tabs, currentTab } = panels.getStore()
  const current = tabs.find(({ key }) => key === currentTab)
  return (
    <aside className="workbench-panel">
      {tabs.map(({ key, name }) => (
        <button key={key} type="button" aria-pressed={key === currentTab} onClick={() => panels.activatePanel(key)}>
          {name}
        </button>
      ))}
      {current ? <current.component adapter={current.adapter} /> : <p>选中的内容没有可以设置的属性</p>}
    </aside>
  )
})
