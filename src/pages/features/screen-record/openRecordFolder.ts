import { FileOpenClient, LoggerClient } from '@pages/channels'

/** Shows the recording in its folder. */
export const openRecordFolder = (path: string) =>
  void FileOpenClient.openLocation(path).catch((error: unknown) => {
    LoggerClient.error('ScreenRecordService', 'openLocation error', path, error)
  })
