import { Dropdown, Popover, type MenuProps } from 'antd'
import {
  forwardRef,
  useState,
  type ButtonHTMLAttributes,
  type ComponentType,
  type ReactNode,
  type SVGProps,
} from 'react'
import type { Tools } from './Tools'

interface ToolButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  name: string
  icon: ComponentType<SVGProps<SVGSVGElement>>
}

export const ToolButton = forwardRef<HTMLButtonElement, ToolButtonProps>(function ToolButton(
  { name, icon: ToolIcon, ...button },
  ref,
) {
  return (
    <button {...button} ref={ref} type="button" className="workbench-tool">
      <ToolIcon aria-hidden />
      {name}
    </button>
  )
})

const menuItems = (tools: Tools): NonNullable<MenuProps['items']> =>
  Object.entries(tools).map(([name, tool]) => ({
    key: name,
    label: name,
    ...(typeof tool === 'function' ? { onClick: tool } : { children: menuItems(tool) }),
  }))

export function ToolMenu({ tools, ...button }: ToolButtonProps & { tools: Tools }) {
  return (
    <Dropdown destroyOnHidden trigger={['click']} menu={{ items: menuItems(tools) }}>
      <ToolButton {...button} />
    </Dropdown>
  )
}

/** Opens a panel to pick from. `panel` gets what closes it. */
export function ToolPanel({ panel, ...button }: ToolButtonProps & { panel: (close: () => void) => ReactNode }) {
  const [isOpen, setOpen] = useState(false)
  return (
    <Popover
      destroyOnHidden
      trigger="click"
      placement="bottom"
      open={isOpen}
      onOpenChange={setOpen}
      content={panel(() => setOpen(false))}
    >
      <ToolButton {...button} />
    </Popover>
  )
}
