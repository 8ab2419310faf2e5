import { wifiSlashPath, xPath } from '@shared/iconPaths'
import type { SVGProps } from 'react'

/** Drawings of the Phosphor set. */
export function icon(path: string) {
  return function Icon(props: SVGProps<SVGSVGElement>) {
    return (
      <svg viewBox="0 0 256 256" fill="currentColor" {...props}>
        <path d={path} />
      </svg>
    )
  }
}

export const CrossIcon = icon(xPath)

export const OfflineIcon = icon(wifiSlashPath)
