import { LoggerClient } from '@pages/channels'

/** An upload that doesn't begin. Without a message the teacher has decided so. */
export class UploadRefusal extends Error {}

/** What to tell the teacher of an upload that has not begun. `maxFiles`: as many could have gone. */
export function describeUploadFailure(error: unknown, maxFiles: number): string {
  if (error instanceof UploadRefusal) return error.message
  if (String(error).includes('maxCount error')) return `上传文件数量最多${maxFiles}个`
  LoggerClient.error('upload', error)
  return '上传失败'
}
