import { uniqBy } from 'lodash-es'
import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import { useService } from '../../kernel/di/useService'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IPropertyPanelProvider } from '../../kernel/ids/IPropertyPanelProvider'
import { animationPanel, useNumberMarks } from '../animation/AnimationPanel'
import { toPanelEntry } from './FormatPanel'
import { formatPanels } from './formatPanels'
import { poemPanel } from './PoemPanel'
import { slidePanel } from './SlidePanel'

/** The settings of what is selected. Element types bring panels along; those of this host win over them by their keys. */
export const PropertyPanelHost = observer(function PropertyPanelHost() {
  const components = useService(IComponentService)
  const panels = useService(IPropertyPanelProvider)
  useEffect(() => {
    const ofElements = components.getAllComponentsSync().flatMap(({ propertyPanel }) => propertyPanel ?? [])
    const own = [...formatPanels.map(toPanelEntry), animationPanel, poemPanel, slidePanel]
    for (const panel of uniqBy([...own, ...ofElements], 'key')) panels.register(panel)
    panels.refreshPanel([])
  }, [components, panels])

  const { tabs, currentTab } = panels.getStore()
  // Who animates one element after another stays where the animations are.
  const chosenTab = useRef('')
  useEffect(() => panels.activatePanel(chosenTab.current), [panels, tabs])
  const choose = (key: string) => {
    chosenTab.current = key
    panels.activatePanel(key)
  }
  const current = tabs.find(({ key }) => key === currentTab)
  useNumberMarks(current?.key === animationPanel.key)
  return (
    <aside className="workbench-panel">
      <nav>
        {tabs.map(({ key, name }) => (
          <button key={key} type="button" aria-pressed={key === currentTab} onClick={() => choose(key)}>
            {name}
          </button>
        ))}
      </nav>
      {current && <current.component adapter={current.adapter} />}
    </aside>
  )
})
