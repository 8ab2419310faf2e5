import { App } from 'antd'
import type { RunningPlay } from '../startup/initOrvuPlay'
import { ContextMenuHost } from './menu/ContextMenuHost'
import { FormulaEditor } from './FormulaEditor'
import { PropertyPanelHost } from './panels/PropertyPanelHost'
import { SlideList } from './slides/SlideList'
import { StageBar } from './slides/StageBar'
import { TitleBar } from './title/TitleBar'
import { InsertByAddress } from './toolbar/InsertByAddress'
import { ToolBar } from './toolbar/ToolBar'
import { useDroppedFiles } from './useDroppedFiles'
import { useEditKeys } from './useEditKeys'

/** What a host puts around the stage while a courseware is edited. */
export function Workbench({ play }: { play: RunningPlay }) {
  useEditKeys(play)
  useDroppedFiles()
  return (
    <App component={false}>
      <TitleBar play={play} />
      <ToolBar play={play} />
      <SlideList play={play} />
      <PropertyPanelHost />
      <StageBar play={play} />
      <FormulaEditor />
      <InsertByAddress />
      <ContextMenuHost stage={play.container} />
    </App>
  )
}
