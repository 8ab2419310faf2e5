import type { AssetKey } from './AssetKey'
import assetFiles from './assetFiles.json'

/** The files lie beside the page, unless the deployment named a storage host when it built the page. */
const storageHost: string = import.meta.env.VITE_ORVU_ASSET_HOST ?? globalThis.location?.origin ?? ''

export const assetAddress = (file: string) => `${storageHost}/orvu-cloud_assets/${file}`

/** The address of every picture, sound and font of the SDK. */
export const sdkAssets = Object.fromEntries(
  Object.entries(assetFiles).map(([key, file]) => [key, assetAddress(file)]),
) as Readonly<Record<AssetKey, string>>

type ShortKey = AssetKey extends `orvu_${infer Rest}` ? Rest : never

/** By the key without its "orvu_". The hash names the file's content; coursewares store it for built-in sounds. */
export function getAssetInfo(key: ShortKey): { hash: string } {
  const files: Record<string, string> = assetFiles
  return { hash: files[`orvu_${key}`].slice(0, 32) }
}
