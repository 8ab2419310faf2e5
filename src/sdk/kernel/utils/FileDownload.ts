/*
 * Turns a payload into a blob and saves it by clicking a hidden link to an object URL of that
 * blob. A data URL is decoded on the spot, an address is fetched when `needDownload` is set, and
 * other text becomes the content of the file itself.
 */
import { imageUrl2Blob } from './fetchBlob'

export interface FileDownloadOptions {
  fileName?: string
  mimeType?: string
  /** The payload is an address to fetch first. */
  needDownload?: boolean
}

const isDataText = (text: string) => /^data:[^,;]*[,;]/.test(text)

function dataTextToBlob(text: string): Blob {
  const [, type, encoding, content] = /^data:([^,;]*)(.*?),(.*)$/s.exec(text)!
  const characters = encoding.includes('base64') ? atob(content) : decodeURIComponent(content)
  // `atob` gives one character for each byte, so the character codes are the bytes.
  return new Blob([Uint8Array.from(characters, (character) => character.charCodeAt(0))], { type })
}

/** Saves one file to the user's downloads. */
export class FileDownload {
  private fileName: string
  private mimeType: string
  private needDownload: boolean
  private blob?: Blob

  constructor(
    private payload: string,
    { fileName = '', mimeType = 'application/octet-stream', needDownload = false }: FileDownloadOptions = {},
  ) {
    this.fileName = fileName
    this.mimeType = mimeType
    this.needDownload = needDownload
  }

  /** Rejects when the file can't be fetched; nothing is saved then. */
  async download() {
    // The blob is kept, so another `download` reads nothing again; after a failure it is still
    // unset and the next call tries anew.
    this.blob ??= await this.readPayload()
    this.save(URL.createObjectURL(this.blob))
  }

  private async readPayload(): Promise<Blob> {
    // Asked first: a data URL is decoded even with `needDownload`, and its own type stands instead
    // of `mimeType`.
    if (isDataText(this.payload)) return dataTextToBlob(this.payload)
    return this.needDownload ? imageUrl2Blob(this.payload) : new Blob([this.payload], { type: this.mimeType })
  }

  private save(address: string) {
    const link = document.createElement('a')
    link.href = address
    link.download = this.fileName
    link.className = 'download-js-link'
    link.textContent = 'downloading...'
    link.style.display = 'none'
    document.body.append(link)
    setTimeout(() => {
      link.click()
      link.remove()
      // The address has to outlive the click, or the browser would find nothing to save.
      setTimeout(() => URL.revokeObjectURL(address), 250)
    }, 66)
  }
}
