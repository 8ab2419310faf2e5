export enum FileKind {
  image = 'image',
  ppt = 'ppt',
  doc = 'doc',
  txt = 'txt',
  music = 'music',
  video = 'video',
  apk = 'apk',
  exe = 'exe',
  zip = 'zip',
  excel = 'excel',
  file = 'file',
  pdf = 'pdf',
  folder = 'folder',
  folder2 = 'folder2',
  vxCloud = 'vxCloud',
}

/** In lower case. No extension stands in two lists. */
export const fileKindExtensions: Record<FileKind, readonly string[]> = {
  image: ['png', 'jpg', 'jpeg', 'bmp', 'pic', 'ico', 'gif', 'svg'],
  ppt: ['ppt', 'pptx', 'key'],
  doc: ['doc', 'docx', 'wps'],
  txt: ['txt'],
  music: ['wav', 'aif', 'mp3', 'wma', 'mmf', 'amr', 'aac', 'flac', 'ogg'],
  video: ['flv', 'avi', 'mov', 'mp4', 'wmv'],
  apk: ['apk'],
  exe: ['exe'],
  zip: ['zip', 'rar', 'arj', 'gz', 'z'],
  excel: ['xlsx', 'xls'],
  file: [],
  pdf: ['pdf'],
  folder: ['folder'],
  folder2: ['folder2'],
  vxCloud: ['vxcloud'],
}

/** `file` for what belongs to no other kind. */
export function getFileKind(ext?: string): FileKind {
  const wanted = ext?.toLowerCase() ?? ''
  return Object.values(FileKind).find((kind) => fileKindExtensions[kind].includes(wanted)) ?? FileKind.file
}
