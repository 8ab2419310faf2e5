import { uniq } from 'lodash-es'

export const functionPlotConstants = {
  maxNum: 6,
  /** Around the grid, px, with room for the labels. What is left of a square is a square. */
  margin: { top: 24, bottom: 28, left: 36, right: 16 },
  plotLineColors: [
    'rgb(70, 70, 70)',
    'rgb(40, 117, 204)',
    'rgb(230, 76, 46)',
    'rgb(44, 186, 91)',
    'rgb(144, 46, 230)',
    'rgb(230, 138, 0)',
  ],
} as const

/** The colours in use, then those that are free. */
export function mergeLineColors(colors: readonly string[]): string[] {
  return uniq([...colors.filter(Boolean), ...functionPlotConstants.plotLineColors])
}
