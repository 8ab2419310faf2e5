import { useCallback, useEffect, useRef, useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { ICoursewareService, type SyncResult } from '../../kernel/ids/ICoursewareService'
import { finishTyping } from '../finishTyping'

export type SaveState = 'idle' | 'saving' | SyncResult

const RETRY_MS = 20_000

const isUneventful = ({ isSuccess, isLocalChanged, isRemoteChanged }: SyncResult) =>
  isSuccess && !isLocalChanged && !isRemoteChanged

const hasFailed = (state: SaveState) => typeof state === 'object' && !state.isSuccess

/** Saves the courseware when asked to, and again by itself for as long as it fails. */
export function useSaving() {
  const courseware = useService(ICoursewareService)
  const [state, setState] = useState<SaveState>('idle')
  const isLeaving = useRef(false)

  const send = useCallback(() => {
    setState('saving')
    return new Promise<SyncResult>((resolve) => courseware.sync({ isForceSync: true, cb: resolve }))
  }, [courseware])
  const save = useCallback(() => {
    finishTyping()
    return send()
  }, [send])

  useEffect(() => {
    const subscription = courseware.onSyncEnd((result) =>
      // That nothing was to be done is news only for who asked. Others still read what the last save left out.
      setState((state) => (isUneventful(result) && state !== 'saving' && !hasFailed(state) ? state : result)),
    )
    return () => subscription.dispose()
  }, [courseware])

  const isRetryDue = hasFailed(state)
  useEffect(() => {
    if (!isRetryDue) return
    // Nobody asked for this one, so whoever is typing isn't disturbed.
    const retry = () => void send()
    const timer = setTimeout(retry, RETRY_MS)
    window.addEventListener('online', retry)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('online', retry)
    }
  }, [isRetryDue, state, send])

  useEffect(() => {
    const ask = (event: BeforeUnloadEvent) => {
      finishTyping()
      if (!isLeaving.current && (courseware.isNeedToPush() || courseware.isPushing())) event.preventDefault()
    }
    const saveByKey = (event: KeyboardEvent) => {
      if (event.key.toLowerCase() !== 's' || !(event.ctrlKey || event.metaKey)) return
      event.preventDefault()
      if (!event.repeat) void save()
    }
    window.addEventListener('beforeunload', ask)
    // Some fields keep their keys from the page.
    window.addEventListener('keydown', saveByKey, true)
    return () => {
      window.removeEventListener('beforeunload', ask)
      window.removeEventListener('keydown', saveByKey, true)
    }
  }, [courseware, save])

  /** Whoever leaves here was asked, or has lost nothing. */
  const leaveFor = (address: string) => {
    isLeaving.current = true
    location.assign(address)
  }
  return { state, save, leaveFor }
}
