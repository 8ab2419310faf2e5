import type { CellKey, LinePosition } from '../records/tableRecords'

/** What a press in a table means, as the pressed element says in its data attributes. */
export type PressTarget =
  | { type: 'click'; key: CellKey; node: HTMLElement; isOnRemarkButton: boolean }
  | { type: 'choose'; position: LinePosition | 'all'; index: number }
  | { type: 'insert' | 'resize'; position: LinePosition; index: number }

export function getEventData(pressed: EventTarget | null): PressTarget | undefined {
  const node = (pressed as Element | null)?.closest?.<HTMLElement>('[data-type]')
  if (!node) return undefined
  const { type, position, value } = node.dataset
  if (type === 'click') {
    const isOnRemarkButton = (pressed as Element).matches('.orvu__remark__btn')
    return { type, key: position as CellKey, node, isOnRemarkButton }
  }
  return { type, position, index: Number(value) } as PressTarget
}
