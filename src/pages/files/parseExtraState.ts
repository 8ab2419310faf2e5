import type { TransferRecord } from '@shared/transfer-record'

/** What the page that asked for the transfer has left with it; null when that can't be read. */
export function parseExtraState<State = unknown>({ extraState }: Pick<TransferRecord, 'extraState'>): State | null {
  try {
    return JSON.parse(extraState ?? 'null') as State
  } catch {
    return null
  }
}
