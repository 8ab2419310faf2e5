import type { ReactNode } from 'react'
import { Button } from '../button/Button'
import { useLeaveModal } from './Modal'

/** Leads out of the modal that it stands in. */
export function LeaveButton({ onLeave, children }: { onLeave: () => void; children: ReactNode }) {
  const leave = useLeaveModal()
  return <Button onClick={() => leave(onLeave)}>{children}</Button>
}
