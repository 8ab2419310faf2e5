import { sdkAssets } from './sdkAssets'

// Imported for its effect, like a stylesheet: each key is also a class that shows the asset as a background. Written by
// the page itself, because only there the storage host is known.
const sheet = document.createElement('style')
sheet.textContent = Object.entries(sdkAssets)
  .map(([key, address]) => `.${key}{background-image:url("${address}")}`)
  .join('\n')
document.head.append(sheet)
