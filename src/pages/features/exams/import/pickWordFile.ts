import { getExt } from '@pages/files'

/** Files that questions are read from. */
const examDocExtensions = ['docx', 'doc', 'wps']

/** The one Word file among those that the teacher has picked or dropped, or what is wrong with them. */
export function pickWordFile<Picked extends { name: string }>(files: Picked[]): { file?: Picked; fault?: string } {
  if (files.length > 1) return { fault: '单次只允许上传一个考试文件' }
  const [file] = files
  if (file && !examDocExtensions.includes(getExt(file.name) ?? '')) return { fault: '格式错误' }
  return { file }
}
