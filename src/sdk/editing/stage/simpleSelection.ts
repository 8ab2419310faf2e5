import { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { ServiceDouble } from '../../testing/testKernel'

/** Keeps what is selected, and nothing else: for tests of what surrounds the selection. */
export function simpleSelection() {
  let selectedIds: string[] = []
  let isEnabled = true
  const service: Partial<ISelectionService> = {
    getSelectedElementIds: () => selectedIds,
    setSelectedElementIds(ids) {
      if (isEnabled) selectedIds = ids
    },
    enableSelection: () => void (isEnabled = true),
    disableSelection: () => void (isEnabled = false),
  }
  return [ISelectionService, service] satisfies ServiceDouble
}
