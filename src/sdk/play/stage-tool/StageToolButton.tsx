/*
 * Draws a single tool as a button styled by the theme, and holds the helpers that turn icons,
 * titles and custom components into something React can show. Hosts may give a view as a component
 * or as a finished element, and a title as text or as a function; `drawView` and `titleOf` settle
 * these cases for the other controls as well.
 */
import { isValidElement, type ComponentType, type CSSProperties, type ReactNode } from 'react'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import './StageTool.css'
import { useStageTool } from './StageToolContext'

export interface StageToolButtonProps extends Pick<
  StageToolSlotItem,
  'id' | 'title' | 'icon' | 'customComponent' | 'beforeClick'
> {
  onClick?(id: string): void
  isActive?: boolean
  disable?: boolean
}

type AnyComponent = ComponentType<Record<string, unknown>>

/** Components are functions, or objects when they are wrapped, as `memo` does. */
function isComponent(value: unknown): value is AnyComponent {
  // A finished element is an object too, so it must be ruled out, or React would be asked to
  // render it as a component type.
  return typeof value === 'function' || (typeof value === 'object' && value !== null && !isValidElement(value))
}

/** A component is drawn with the given properties, a finished view as it is. */
export function drawView(view: StageToolSlotItem['customComponent'], props: object = {}): ReactNode {
  if (!isComponent(view)) return view
  // JSX takes a lower-case name for an HTML tag, so the component needs a capitalized one.
  const View = view
  return <View {...props} />
}

export function ToolIcon({ icon }: Pick<StageToolSlotItem, 'icon'>) {
  // A string is the address of an image, not the name of a font icon.
  return typeof icon === 'string' ? <img src={icon} alt="" /> : drawView(icon)
}

/**
 * A function is called at each drawing, so its text may change between renders.
 */
export const titleOf = (title: StageToolSlotItem['title']) => (typeof title === 'function' ? title() : title)

/** A tool of the bar, or an item of the more menu. */
export function StageToolButton({
  id = '',
  title,
  icon,
  customComponent,
  beforeClick,
  onClick,
  isActive = false,
  disable = false,
}: StageToolButtonProps) {
  const { config, serviceApi, platform, theme } = useStageTool()
  // A custom component replaces the whole button. It receives `beforeClick` and has to call it
  // itself; a finished element gets none of these properties.
  if (customComponent) {
    const look = { theme: config.theme ?? 'default', platform }
    return drawView(customComponent, { config: look, serviceApi, isActive, beforeClick })
  }

  const { slotItem } = theme
  const text = titleOf(title)
  return (
    <button
      type="button"
      className="orvu-tool-item"
      data-active={isActive || undefined}
      aria-pressed={isActive}
      aria-disabled={disable}
      aria-label={text}
      title={slotItem.textDisplay === 'none' ? text : undefined}
      style={
        {
          width: slotItem.width,
          height: slotItem.height,
          fontSize: slotItem.fontSize,
          borderRadius: slotItem.borderRadius,
          '--tool-color': slotItem.fontColor,
          '--tool-hover': slotItem.hoverBgColor,
        } as CSSProperties
      }
      onClick={() => {
        // The button is marked with `aria-disabled`, which doesn't stop clicks, so the check
        // happens here. A disabled tool doesn't run `beforeClick`, and only an exact false from it
        // holds the click back; undefined lets it through.
        if (!disable && beforeClick?.() !== false) onClick?.(id)
      }}
    >
      <span
        className="orvu-tool-icon"
        style={{ fontSize: slotItem.iconFontSize ?? '24px', display: slotItem.iconDisplay }}
      >
        <ToolIcon icon={icon} />
      </span>
      <span className="orvu-tool-title" style={{ display: slotItem.textDisplay }}>
        {text}
      </span>
    </button>
  )
}
