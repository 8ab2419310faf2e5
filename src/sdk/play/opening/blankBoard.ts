/** One slide with nothing on it, as hosts start when they show pictures. */
export const blankBoard = {
  board: { _type: 'Board', id: 'board', slides: ['slide-1'] },
  slides: [{ _type: 'Slide', id: 'slide-1', width: 1280, height: 720, elements: [] }],
}
