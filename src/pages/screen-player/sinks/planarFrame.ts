/** Sizes of a picture in planes, in pixels. The crop is the part of it that is shown, the display what it is shown at. */
export interface FrameGeometry {
  width: number
  height: number
  chromaWidth: number
  chromaHeight: number
  cropLeft: number
  cropTop: number
  cropWidth: number
  cropHeight: number
  displayWidth: number
  displayHeight: number
}

export interface FramePlane {
  bytes: Uint8Array
  /** Bytes per row, at least the plane's width. */
  stride: number
}

export interface PlanarFrame {
  format: FrameGeometry
  y: FramePlane
  u: FramePlane
  v: FramePlane
}

/** Fills in what isn't given. Throws for sizes that no picture has. */
export function frameGeometry(given: Partial<FrameGeometry> & { width: number; height: number }): FrameGeometry {
  const { width, height, cropLeft = 0, cropTop = 0 } = given
  const { cropWidth = width - cropLeft, cropHeight = height - cropTop } = given
  const geometry = {
    width,
    height,
    cropLeft,
    cropTop,
    cropWidth,
    cropHeight,
    chromaWidth: given.chromaWidth ?? width,
    chromaHeight: given.chromaHeight ?? height,
    displayWidth: given.displayWidth ?? cropWidth,
    displayHeight: given.displayHeight ?? cropHeight,
  }
  for (const [name, value] of Object.entries(geometry)) {
    const least = name === 'cropLeft' || name === 'cropTop' ? 0 : 1
    if (!Number.isInteger(value) || value < least) throw new Error(`A frame can't have ${name} ${value}.`)
  }
  return geometry
}

/** A plane's rows as they stand in the buffer. */
export function cutPlane(buffer: Uint8Array, start: number, stride: number, width: number, rows: number): FramePlane {
  if (stride < width) throw new Error(`A plane of ${width} samples has only ${stride} bytes per row.`)
  const end = start + stride * rows
  if (end > buffer.length) throw new Error(`The frame ends after ${buffer.length} of ${end} bytes.`)
  return { bytes: buffer.subarray(start, end), stride }
}
