import type { HTMLAttributes } from 'react'

interface CssDragAreaProps extends HTMLAttributes<HTMLDivElement> {
  disabled?: boolean
}

export function CssDragArea({ disabled = false, className = '', ...props }: CssDragAreaProps) {
  return <div {...props} className={disabled ? className : `app-window-drag ${className}`.trim()} />
}
