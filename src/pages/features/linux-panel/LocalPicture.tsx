import { useMemo, type ImgHTMLAttributes } from 'react'

interface LocalPictureProps extends ImgHTMLAttributes<HTMLImageElement> {
  path: string
  /** For files that change under the same name: the file is read again with each new record. */
  record?: object
}

const addressOf = (path: string) => window.__shell?.fileAddress(path) ?? path
const newAddress = (path: string) => `${addressOf(path)}?t=${Date.now()}`

/** A picture of this machine; nothing for an empty path. */
export function LocalPicture({ path, record, ...props }: LocalPictureProps) {
  const address = useMemo(() => (record ? newAddress(path) : addressOf(path)), [path, record])
  return path ? <img {...props} src={address} alt="" /> : null
}
