import { Button } from 'antd'
import type { ClassicalWorkElementModel } from '../../elements/poetry/page/PoemPageModel'
import { PoetryPropertyPanel } from '../../elements/poetry/PoetryPropertyPanel'
import { poetrySkins } from '../../elements/poetry/records/poetrySkins'
import { useService } from '../../kernel/di/useService'
import { IElementService } from '../../kernel/ids/IElementService'
import type { PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'
import { host, lookEvents } from '../host'
import { useRedrawOn } from '../useRedrawOn'
import { choices } from './formatControls'
import { SlidePanel } from './SlidePanel'

const skins = choices(
  poetrySkins.map(({ themeBrush }, backgroundIndex) => ({
    name: `样式 ${backgroundIndex + 1}`,
    picture: <i className="workbench-swatch" style={{ background: themeBrush }} />,
    format: { backgroundIndex },
  })),
)

/** A slide that is the page of a poem. */
function PoemPanel() {
  useRedrawOn(...lookEvents)
  const id = useService(IElementService).getPageLevelElement()
  if (!id) return null
  const page = host().editor.stage.getElementModel(id)!.ctrlElement as ClassicalWorkElementModel['ctrlElement']
  return (
    <>
      <div className="workbench-field">
        样式
        {skins({
          values: page.getEditableProperty(),
          change: ({ backgroundIndex }) => void page.changeSkin(backgroundIndex as number),
        })}
      </div>
      <Button block onClick={() => page.changeEditStatus(!page.isEditing)}>
        {page.isEditing ? '完成编辑' : '编辑文字'}
      </Button>
      <section className="workbench-part">
        <h2>页面</h2>
        <SlidePanel />
      </section>
    </>
  )
}

export const poemPanel: PropertyPanelEntry = { ...PoetryPropertyPanel, component: PoemPanel }
