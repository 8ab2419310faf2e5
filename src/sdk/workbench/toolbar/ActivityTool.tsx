import { useState } from 'react'
import { sdkIcons } from '../../icons/sdkIcons'
import { ActivityDialog } from './activities/ActivityDialog'
import { ToolButton } from './ToolButton'

export function ActivityTool() {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <ToolButton name="活动" icon={sdkIcons.toolbar.activity} onClick={() => setOpen(true)} />
      {isOpen && <ActivityDialog close={() => setOpen(false)} />}
    </>
  )
}
