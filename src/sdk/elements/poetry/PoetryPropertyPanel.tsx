import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { PropertyPanelTarget, type PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'

/** Tells the host that the slide is about a poem. */
export const PoetryPropertyPanel: PropertyPanelEntry = {
  key: 'PoetryPropertyPanel',
  name: '古诗词',
  category: PropertyPanelTarget.Slide,
  isShow: () => serviceAccessor.slideService.getAllElementsType().includes('ClassicalWorkElement'),
  component: () => <p>我是古诗词panel</p>,
}
