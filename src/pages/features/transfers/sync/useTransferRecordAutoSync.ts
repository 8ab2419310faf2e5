import { useEffect } from 'react'
import { LoggerClient } from '@pages/channels'
import { FileTransferStatus } from '@shared/transfer-record'
import { useDownloadRecords, useUploadRecords } from '../records/useTransferRecords'
import { createSyncRunner } from './createSyncRunner'

type Records = ReturnType<typeof useUploadRecords>

/** Keeps the transfer records current, and brings what has finished into the cloud, while the component is there. */
export function useTransferRecordAutoSync() {
  const uploads = useUploadRecords()
  const downloads = useDownloadRecords()
  useEffect(() => keepInStep(uploads, '[syncUploadRecordToCloud] error:'), [uploads])
  useEffect(() => keepInStep(downloads, '[syncDownloadRecordToCloud] error:'), [downloads])
}

function keepInStep({ fetchResources, syncToCloud, listenUpdate }: Records, failureText: string) {
  const { run, stop } = createSyncRunner(syncToCloud, (error) => LoggerClient.error(failureText, error))
  const stopListening = listenUpdate((changed) => {
    // Amounts change many times a second and leave nothing to sync.
    if (changed.some(({ status }) => status === FileTransferStatus.finish)) void run()
  })
  void fetchResources().then(run)
  return () => {
    stopListening()
    stop()
  }
}
