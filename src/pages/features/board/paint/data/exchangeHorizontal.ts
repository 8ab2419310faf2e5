import type { PaintObject } from '../layer/PaintObject'
import { mapPath, styleInScene } from '../layer/pathInScene'
import { PaintStroke } from '../layer/PaintStroke'
import type { PathCommand } from './PaintRecord'

/** Cuts a path wherever it crosses a vertical line. A curve counts by its first point and is cut as if it were straight. */
export function splitAtMidline(path: readonly PathCommand[], midline: number): PathCommand[][] {
  const pieces: PathCommand[][] = []
  let isLeft = path[0][1] < midline
  let piece: PathCommand[] = []
  path.forEach((command, index) => {
    const [, x, y] = command
    const isSameSide = isLeft ? x < midline : x > midline
    if (!isSameSide && index > 0) {
      const [, beforeX, beforeY] = path[index - 1]
      const crossing = Math.round(beforeY + ((y - beforeY) * (midline - beforeX)) / (x - beforeX || 1))
      pieces.push([...piece, ['L', midline, crossing]])
      piece = [['M', midline, crossing]]
      isLeft = !isLeft
    }
    piece.push(index === path.length - 1 ? ['L', x, y] : command)
  })
  return [...pieces, piece]
}

/** The two halves of a board change places. The pieces of a stroke that lies on both keep its id. */
export const exchangeHorizontal = (objects: readonly PaintObject[], canvasWidth: number): PaintObject[] =>
  objects.flatMap((object) => {
    const midline = canvasWidth / 2
    if (!(object instanceof PaintStroke)) {
      const isRight = object.getCenterPoint().x >= midline
      object.set('left', object.left! + (isRight ? -midline : midline))
      return [object]
    }
    const style = styleInScene(object)
    return splitAtMidline(mapPath(object.commands, object.matrix), midline).map((piece) => {
      const isRight = Math.min(...piece.map(([, x]) => x)) >= midline
      return new PaintStroke(mapPath(piece, [1, 0, 0, 1, isRight ? -midline : midline, 0]), style)
    })
  })
