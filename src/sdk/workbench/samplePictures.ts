const sizes = [
  [1600, 900],
  [900, 1200],
  [1200, 900],
  [2000, 700],
  [800, 800],
]

/** Numbered pictures of several shapes. */
export function samplePictures() {
  return sizes.map(([w, h], index) => {
    const canvas = document.createElement('canvas')
    canvas.width = w
    canvas.height = h
    const context = canvas.getContext('2d')!
    context.fillStyle = `hsl(${index * 72} 50% 70%)`
    context.fillRect(0, 0, w, h)
    context.font = '400px sans-serif'
    context.fillStyle = '#191d26'
    context.fillText(String(index + 1), 100, 450)
    return { source: canvas.toDataURL(), w, h }
  })
}
