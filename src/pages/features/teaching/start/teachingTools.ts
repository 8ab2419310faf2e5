import type { DeviceManager, WakeUpDevice } from '@pages/classroom'
import { awaitAgreement } from '@pages/features/shared/awaitAgreement'
import { onceClassEnds } from '@pages/features/shared/onceClassEnds'
import type { GatewayClient } from '@pages/gateway'
import type { createSession } from '@pages/session/createSession'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { ConfirmProps, MessageOptions } from '@pages/ui-kit'
import type { IotCommands } from '@shared/channels/iot'
import type { MervikCommands } from '@shared/channels/mervik'
import type { SystemCommands } from '@shared/channels/system'
import type { AccNodeCommands } from '@shared/channels/transfers'
import type { Logger } from '@shared/logger'

type Session = ReturnType<typeof createSession>

/** What the start and the end of a class reach in the world outside. */
export interface TeachingTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get' | 'set' | 'onChange'>
  session: Pick<
    Session,
    'accNode' | 'endTeaching' | 'fetchUserTeachingStatus' | 'isTeachingEnding' | 'noLoginMode' | 'teachingDance'
  >
  gateway: GatewayClient
  accNode: Pick<AccNodeCommands, 'listNode'>
  iot: Pick<IotCommands, 'onPull'>
  system: Pick<SystemCommands, 'openWebUrl' | 'quitApp'>
  mervik: Pick<MervikCommands, 'push' | 'setCommonProps'>
  logger: Pick<Logger, 'info'>
  fetchDevicesAhead: DeviceManager['fetchDevicesAhead']
  /** The devices that the room is known to have, this computer among them. */
  devicesOfRoom(groupUid: string): Pick<WakeUpDevice, 'clientId'>[]
  /** Opens a question; `onOk` and `onCancel` bring the answer. */
  openDialog(question: ConfirmProps): { update(changes: ConfirmProps): void; destroy(): void }
  showMessage(message: MessageOptions): void
}

/** Whether the teacher agrees. The question goes when another class begins, or the running one ends elsewhere. */
export const ask = ({ openDialog, store }: Pick<TeachingTools, 'openDialog' | 'store'>, question: ConfirmProps) =>
  awaitAgreement(openDialog, question, (handleEnd) => onceClassEnds(handleEnd, store))
