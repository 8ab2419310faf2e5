interface PenPalette {
  colors: string[]
  /** In pixels and in slide units. */
  widths: { dotSize: number; strokeWidth: number }[]
  boardWidth: number
}

const lessonColors = [
  '#FF1000',
  '#000000',
  '#FF8B00',
  '#FFC510',
  '#321EB5',
  '#326ED9',
  '#306C00',
  '#66D552',
  '#FF1ECF',
  '#4EA1B7',
  '#8B7E6E',
  '#FFFFFF',
]

const widths = (...strokeWidths: [number, number, number]) =>
  [6, 10, 12].map((dotSize, index) => ({ dotSize, strokeWidth: strokeWidths[index] }))

export const sketchpadPenPalettes: Record<'lesson' | 'pictures', PenPalette> = {
  lesson: { colors: lessonColors, widths: widths(3, 10, 15), boardWidth: 274 },
  /** While pictures are shown. */
  pictures: {
    colors: ['#FF0000', '#FFED00', '#0087FF', '#5CB849', '#000000', '#FFFFFF'],
    widths: widths(2, 3, 6),
    boardWidth: 236,
  },
}
