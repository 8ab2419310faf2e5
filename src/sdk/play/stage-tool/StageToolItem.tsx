/*
 * Draws a tool as plain markup without theme or active state. Its wrapper hands clicks on with the
 * tool's id, also those inside a custom component, which is drawn without properties.
 */
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { drawView, titleOf, ToolIcon } from './StageToolButton'

type StageToolItemProps = Pick<StageToolSlotItem, 'id' | 'title' | 'icon' | 'customComponent'> & {
  onClick?(id: string): void
}

/** A tool on a phone or tablet. */
export function StageToolItem({ id = '', title, icon, customComponent, onClick }: StageToolItemProps) {
  return (
    <div onClick={() => onClick?.(id)}>
      {customComponent ? (
        drawView(customComponent)
      ) : (
        <>
          <div className="icon">
            <ToolIcon icon={icon} />
          </div>
          {titleOf(title)}
        </>
      )}
    </div>
  )
}
