import { decodeFileName } from '@pages/ui-kit'

/** Percent-encoded, in its own case. Undefined without a dot, empty after a last dot. */
export const getExt = (name: string): string | undefined => splitFileName(name).ext

/** Both parts are percent-encoded; `joinFileName` takes them back. */
export function splitFileName(name: string): { name: string; ext?: string } {
  // A name may have been cut in the middle of an emoji; half of one can't be encoded.
  const encoded = encodeURIComponent(name.replace(/\p{Surrogate}/gu, '\ufffd'))
  const dot = encoded.lastIndexOf('.')
  return dot < 0 ? { name: encoded } : { name: encoded.slice(0, dot), ext: encoded.slice(dot + 1) }
}

export const joinFileName = (name: string, ext?: string): string => decodeFileName(ext ? `${name}.${ext}` : name)

// The locale has no rules of its own, so that letters sort as they are.
const { compare } = new Intl.Collator('co', { sensitivity: 'accent' })

/** The order of names in tables. */
export const compareFileName = (one?: string, other?: string): number => (one === undefined ? 0 : compare(one, other!))

export const isValidFileName = (name: string): boolean => !/[<>:"/\\|?*]/.test(name)

export const INVALID_FILE_NAME_MESSAGE = '文件名不能包含以下任意字符：<>:"/|?*'
