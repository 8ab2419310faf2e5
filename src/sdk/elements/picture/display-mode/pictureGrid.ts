import type { Rect, Size } from '../../../kernel/base/PositionInfo'

/** Pictures fill the grid row by row. What is left over at its end stays empty. */
export function pictureGrid(count: number): { rows: number; columns: number } {
  return {
    rows: count === 3 ? 2 : Math.ceil(count / 3),
    columns: Math.min(count === 3 || count === 4 ? 2 : 3, count),
  }
}

/** How much a slide, turned by so many degrees, can grow until it fills the box. */
export function fitScale(slide: Size, box: Size, rotation = 0): number {
  const [width, height] = rotation % 180 === 0 ? [slide.width, slide.height] : [slide.height, slide.width]
  return Math.min(box.width / width, box.height / height)
}

/** The largest box for each picture in a grid on the page. Where there is no picture, its cell stays empty. */
export function layOutPictures(pictures: (Size | undefined)[], page: Size): (Rect | undefined)[] {
  const { rows, columns } = pictureGrid(pictures.length)
  const cell = { width: page.width / columns, height: page.height / rows }
  return pictures.map((picture, index) => {
    if (!picture) return undefined
    const scale = fitScale(picture, cell)
    const [width, height] = [picture.width * scale, picture.height * scale]
    return {
      x: (index % columns) * cell.width + (cell.width - width) / 2,
      y: Math.floor(index / columns) * cell.height + (cell.height - height) / 2,
      width,
      height,
    }
  })
}
