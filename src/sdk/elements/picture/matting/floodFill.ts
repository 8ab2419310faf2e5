export type Pixels = Pick<ImageData, 'data' | 'width' | 'height'>

/**
 * The pixels around the seed that hang together by their edges and whose every channel differs from the seed's by no
 * more than the tolerance. They are counted from 0, row by row.
 */
export function floodFill({ data, width, height }: Pixels, seed: number, tolerance: number): Int32Array {
  const [red, green, blue, alpha] = data.subarray(4 * seed)
  const isVisited = new Uint8Array(width * height)
  const filled = new Int32Array(width * height)
  let count = 0

  const visit = (index: number) => {
    if (isVisited[index]) return
    isVisited[index] = 1
    const channel = 4 * index
    if (
      Math.abs(data[channel] - red) <= tolerance &&
      Math.abs(data[channel + 1] - green) <= tolerance &&
      Math.abs(data[channel + 2] - blue) <= tolerance &&
      Math.abs(data[channel + 3] - alpha) <= tolerance
    )
      filled[count++] = index
  }

  visit(seed)
  // The list grows at its end while it is worked off from its start.
  for (let next = 0; next < count; next++) {
    const index = filled[next]
    const column = index % width
    if (column > 0) visit(index - 1)
    if (column < width - 1) visit(index + 1)
    if (index >= width) visit(index - width)
    if (index < width * (height - 1)) visit(index + width)
  }
  return filled.subarray(0, count)
}
