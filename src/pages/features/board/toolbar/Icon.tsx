import { ToolIcon } from '@pages/ui-kit'

const toolIcons = {
  pen: 'pencil-simple-line',
  undo: 'arrow-u-up-left',
  pack: 'caret-down',
  previous: 'caret-left',
  next: 'caret-right',
  add: 'plus-circle',
  eraser: 'eraser',
} as const

export type BoardIconName = keyof typeof toolIcons

export const Icon = ({ name }: { name: BoardIconName }) => <ToolIcon name={toolIcons[name]} aria-hidden />
