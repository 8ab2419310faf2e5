import type { AtomPatch } from '../../model/patches'

/** Sees every recorded, undone and redone change. A developer tool may take its place. */
export class StateDevTool {
  sendPatch(_atomPatch: AtomPatch, _data: unknown, _step: { historyRecordId: string }) {}
  undoPatch(_atomPatch: AtomPatch, _data: unknown) {}
  redoPatch(_atomPatch: AtomPatch, _data: unknown) {}
  send(_a: unknown, _b: unknown) {}
}
