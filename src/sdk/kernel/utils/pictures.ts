import type { Size } from '../base/PositionInfo'
import { getBlobFromUrl, imageUrl2Blob } from './fetchBlob'
import { svgAddress } from './svgAddress'

export async function loadImage(address: string): Promise<HTMLImageElement> {
  try {
    return await decode(address)
  } catch (error) {
    const typed = await svgAddress(address)
    if (!typed) throw error
    return decode(typed)
  }
}

function decode(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    image.addEventListener('load', () => resolve(image))
    image.addEventListener('error', reject)
    image.src = address
  })
}

/** Draws the picture on a canvas of that size. */
async function toPng(image: HTMLImageElement, { width, height }: Size): Promise<Blob> {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Could not get 2d context from canvas element')
  context.drawImage(image, 0, 0, width, height)
  const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
  if (!png) throw new Error('Could not convert canvas to blob')
  return png
}

const ownSize = ({ naturalWidth, naturalHeight }: HTMLImageElement): Size => ({
  width: naturalWidth,
  height: naturalHeight,
})

export function blobToDataUrl(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.addEventListener('error', () => reject(reader.error))
    reader.readAsDataURL(blob)
  })
}

export async function imageUrl2Base64(address: string): Promise<string> {
  return blobToDataUrl(await imageUrl2Blob(address))
}

export async function convertToPng(blob: Blob): Promise<Blob> {
  const address = URL.createObjectURL(blob)
  try {
    const image = await loadImage(address).catch((cause: unknown) => {
      throw new Error('Could not load image', { cause })
    })
    return await toPng(image, ownSize(image))
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** The picture as a PNG of the given size, under an address of this page. */
export async function compressImage(address: string, size?: Size): Promise<string> {
  const image = await loadImage(address).catch((cause: unknown) => {
    throw new Error(`Could not load image: ${address}`, { cause })
  })
  return URL.createObjectURL(await toPng(image, size ?? ownSize(image)))
}

/** 1 x 1 for a picture that doesn't load. */
export async function getImageWH(address: string): Promise<Size> {
  try {
    return ownSize(await loadImage(address))
  } catch {
    return { width: 1, height: 1 }
  }
}

export async function readImgUrlAsync(address: string, _hint?: unknown, withBuffer = true) {
  const [content, size] = await Promise.all([getBlobFromUrl(address, withBuffer), getImageWH(address)])
  return { ...content, ...size }
}

/** From the base64 part of a data text. */
export function b64toBlob(dataText: string, sliceSize = 512): Blob {
  const [head, content] = dataText.split(',')
  const characters = atob(content)
  const slices: Uint8Array<ArrayBuffer>[] = []
  for (let start = 0; start < characters.length; start += sliceSize)
    slices.push(Uint8Array.from(characters.slice(start, start + sliceSize), (character) => character.charCodeAt(0)))
  return new Blob(slices, { type: /^data:([^;,]*)/.exec(head)?.[1] })
}

const WEBP_PROBE = 'data:image/webp;base64,UklGRhoAAABXRUJQVlA4TA0AAAAvAAAAEAcQERGIiP4HAA=='
const WEBP_WAIT_MS = 1000

export function checkWebPSupport(): Promise<boolean> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('check webP support timeout')), WEBP_WAIT_MS)
    void getDecodedSize(WEBP_PROBE).then(({ width, height }) => {
      clearTimeout(timer)
      resolve(width > 0 && height > 0)
    })
  })
}

async function getDecodedSize(address: string): Promise<Size> {
  try {
    return ownSize(await loadImage(address))
  } catch {
    return { width: 0, height: 0 }
  }
}
