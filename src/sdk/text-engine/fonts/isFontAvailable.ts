import { cssFontFamily } from './cssFontFamily'

/** Whether the page can draw a font. One that is missing draws exactly what Arial draws. */
export function isFontAvailable(family: unknown): boolean {
  if (typeof family !== 'string') return false
  if (family.toLowerCase() === 'arial') return true

  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
  const draw = (name: string) => {
    context.canvas.width = context.canvas.height = 100
    context.textAlign = 'center'
    context.textBaseline = 'middle'
    context.font = `100px ${cssFontFamily(name)}, Arial`
    context.fillText('a', 50, 50)
    return context.getImageData(0, 0, 100, 100).data
  }
  const arial = draw('Arial')
  return draw(family).some((byte, index) => byte !== arial[index])
}
