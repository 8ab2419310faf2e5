import { Dropdown as AntdDropdown, type DropdownProps } from 'antd'
import { useRef } from 'react'
import './Dropdown.css'

/** Leaves the focus where it was before the menu. A dialog that one of its entries opens gives it back there. */
export function Dropdown({ onOpenChange, ...props }: DropdownProps) {
  const lastFocus = useRef<HTMLElement>(undefined)
  return (
    <AntdDropdown
      {...props}
      onOpenChange={(isOpen, info) => {
        if (isOpen) lastFocus.current = document.activeElement as HTMLElement
        else if (document.activeElement?.closest('[role=menu]')) lastFocus.current?.focus()
        onOpenChange?.(isOpen, info)
      }}
    />
  )
}
