import { useCallback, useEffect, useRef, useSyncExternalStore } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { usePressShield } from '../../../ui/usePressShield'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import type { RemarkModel } from '../../remark/RemarkModel'
import type { TableCell } from '../records/tableRecords'
import type { TableModel } from '../TableModel'
import './RemarkButton.css'

const className = 'orvu__remark__btn icon-doc-text-inv'

/** Stands before the text of a cell with a note card, which it shows and hides. */
export function RemarkButton({ model, cell }: { model: TableModel; cell: TableCell }) {
  return useIsCopy() ? <span className={className} /> : <CardSwitch card={model.ctrlElement.remarks.cardOf(cell)} />
}

function CardSwitch({ card: { data, ctrlElement } }: { card: RemarkModel }) {
  const button = useRef<HTMLSpanElement>(null)
  const subscribe = useCallback(
    (listener: () => void) => {
      const subscription = data.onStateChange(listener)
      return () => subscription.dispose()
    },
    [data],
  )
  const isShowed = useSyncExternalStore(subscribe, () => ctrlElement.isShowed)

  usePressShield(button)
  useEffect(() => {
    const toggle = () => recordStep(() => (ctrlElement.isShowed ? ctrlElement.hide() : ctrlElement.show(true)))
    // The table listens to native events, and may keep the press to itself.
    return bindEvents(button.current!, { mousedown: { handler: toggle } })
  }, [ctrlElement])
  useEffect(() => {
    // Cards that the user has put somewhere come back with their table.
    if (ctrlElement.isShowed && ctrlElement.isAttached) ctrlElement.show()
  }, [ctrlElement])

  return (
    <span
      ref={button}
      className={`${className} ${isShowed ? 'orvu__remark__btn__active' : ''}`}
      data-orvu-cursor="pointer"
    />
  )
}
