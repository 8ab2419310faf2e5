import { LoggerClient } from '@pages/channels'

/** An upload that doesn't begin. Without a message the teacher has decided so. */
export class UploadRefusal extends Error {}

const longestShownName = 40

/** The first of them, and how many there are. */
export function nameSome([first, ...others]: string[]) {
  const name = first.length > longestShownName ? `${first.slice(0, longestShownName)}…` : first
  return others.length > 0 ? `“${name}”等${others.length + 1}项` : `“${name}”`
}

/** One item that can't go keeps all of them here. Among several the teacher has to know which. */
export function refuseIfAny<Item extends { fileName: string }>(
  items: Item[],
  isAtFault: (item: Item) => boolean,
  reason: string,
) {
  const names = items.filter(isAtFault).map(({ fileName }) => fileName)
  if (names.length > 0) throw new UploadRefusal(items.length > 1 ? `${reason}：${nameSome(names)}` : reason)
}

/** What to tell the teacher of an upload that has not begun. `maxFiles`: as many could have gone. */
export function describeUploadFailure(error: unknown, maxFiles: number): string {
  if (error instanceof UploadRefusal) return error.message
  if (String(error).includes('maxCount error')) return `上传文件数量最多${maxFiles}个`
  LoggerClient.error('upload', error)
  return '上传失败'
}
