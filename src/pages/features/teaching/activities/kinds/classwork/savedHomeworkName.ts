import { joinFileName, splitFileName } from '@pages/files'

/** Names come from students and from rooms, and must not lead out of their folder. */
export const toFileName = (text: string) => text.replace(/[\\/]/g, '_')

/** The name of a student's file in the teacher's folder: it tells whose it is. */
export function savedHomeworkName(fileName: string, { ip, deviceCode }: { ip: string; deviceCode?: string }): string {
  const { name, ext } = splitFileName(fileName)
  return toFileName(joinFileName([name, ip, deviceCode].filter(Boolean).join('_'), ext))
}
