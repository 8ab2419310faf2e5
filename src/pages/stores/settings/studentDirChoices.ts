export enum StudentDirType {
  winDriveLetter = '1',
  normal = '2',
  custom = '3',
}

export interface StudentDirChoice {
  dirName: string
  dirUid: string
  type: StudentDirType
}

export function studentDirChoices(platform = globalThis.GLOBAL_VARS?.platform): StudentDirChoice[] {
  const choices = [
    { dirName: '桌面', dirUid: 'desktop', type: StudentDirType.normal },
    { dirName: '文档', dirUid: 'documents', type: StudentDirType.normal },
    { dirName: '下载', dirUid: 'downloads', type: StudentDirType.normal },
  ]
  const drive = { dirName: 'D盘', dirUid: 'D:', type: StudentDirType.winDriveLetter }
  return platform === 'win32' ? [...choices, drive] : choices
}
