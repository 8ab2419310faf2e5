import { AppUserMode } from './appModeEnums'
import { BindStatus } from './classroomEnums'
import type { TeachingDevice } from './devices'

/** Let into the class by its address, for this lesson only. Without login there are no others, so none is marked. */
export const isTemporary = (
  { bindStatus, bindUserUid }: Pick<TeachingDevice, 'bindStatus' | 'bindUserUid'>,
  appUserMode: AppUserMode | null | undefined,
) => appUserMode !== AppUserMode.noLogin && bindStatus === BindStatus.bind && !bindUserUid
