import { useEffect, useState } from 'react'
import { LoadErrorEmpty, useCloudReturn } from '@pages/features/shared'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { ClassChoiceSkeleton } from './ClassChoiceSkeleton'
import { InitialSetting } from './binding/InitialSetting'
import { TeachingClasses } from './TeachingClasses'
import { useConfigurationPageData } from './useConfigurationPageData'

/** The way into a class: bind this computer once, then choose a room and a class. */
export function Configuration() {
  const { fetchPageData, errorMsg } = useConfigurationPageData()
  const { deviceId, isBound, unitId, roomUid, isLoginMode, isMember, hasClasses } = GlobalStore((state) => ({
    deviceId: state.device.deviceId,
    isBound: state.deviceIsBind(),
    unitId: state.deviceBindInfo?.unitId,
    roomUid: state.selectedGroupInfo?.groupUid,
    isLoginMode: state.isLoginMode(),
    isMember: state.userPermissionInfo.isUserInBindingShool,
    hasClasses: state.workspaceClasses.length > 0,
  }))
  // Once bound, the guide stays until the teacher has read it to the end.
  const [isGuided, setGuided] = useState(!isBound)
  if (!isBound && !isGuided) setGuided(true)
  const [hasLoaded, setLoaded] = useState(false)

  // What is known can be used; the toast has told that it isn't the newest.
  const isKnown = isBound && (hasClasses || isMember === false)
  const hasOldData = Boolean(errorMsg) && isLoginMode && isKnown
  useCloudReturn(() => fetchPageData({ showToast: false, withClass: true }), hasOldData)

  useEffect(() => {
    void fetchPageData({ showToast: false, withClass: true }).finally(() => setLoaded(true))
    // eslint-disable-next-line react-hooks/exhaustive-deps -- loads again for another computer or school only
  }, [deviceId, isBound, unitId])

  useEffect(() => {
    if (roomUid) void CrossTeachingStore.get().fetchWakeUpDevices(roomUid)
  }, [roomUid])

  if (errorMsg && isLoginMode && !isKnown) {
    return <LoadErrorEmpty msg={errorMsg} onClick={() => void fetchPageData({ showToast: true, withClass: true })} />
  }
  if (isGuided) return <InitialSetting onFinish={() => setGuided(false)} />
  // Nobody is told to ask for access before it is known whether they have it.
  if (!hasLoaded && isMember === undefined) return <ClassChoiceSkeleton />
  return <TeachingClasses refreshPageData={fetchPageData} />
}
