import { ColorPicker } from 'antd'
import { recordStep } from '../../editing/history/recordStep'
import { useService } from '../../kernel/di/useService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { PropertyPanelTarget, type PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { colorPresets } from './colorPresets'
import { useRedrawOn } from '../useRedrawOn'

/** The slide, while nothing on it is selected. */
function SlidePanel() {
  const slides = useService(ISlideService)
  const stage = useService(IStageService)
  useRedrawOn((redraw) => stage.onSlideSwitch(redraw), useService(IHistoryService).onSlideActionChange)
  const paint = async (color: string) => {
    const value = await slides.createBackground(color)
    recordStep(() => slides.setEditableProperty([{ property: 'background', value }]))
  }
  return (
    <div className="workbench-field">
      背景颜色
      <ColorPicker
        disabledAlpha
        presets={colorPresets}
        value={slides.getEditableProperty(['background'])?.background?.color}
        onChangeComplete={(color) => void paint(color.toHexString())}
      />
    </div>
  )
}

export const slidePanel: PropertyPanelEntry = {
  key: 'slide',
  name: '页面',
  category: PropertyPanelTarget.Slide,
  component: SlidePanel,
}
