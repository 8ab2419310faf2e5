/**
 * Holds the drawings for the bullet fonts, by font name and then by the letter that a document
 * stores. Each is a whole SVG picture on a square of 100 units, with y pointing down, built from a
 * path or from other content. Letters mean different signs in different fonts, such as "u", so a
 * drawing belongs to its font.
 */
const picture = (content: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${content}</svg>`
const path = (d: string) => picture(`<path d="${d}"/>`)

/**
 * The inner square runs the opposite way round from the outer one, so the fill rule leaves it
 * open, with a border 8 units wide.
 */
const frame = 'M15 15h70v70h-70z M23 23v54h54v-54z'

/** The signs behind the letters that word processors store for bullets. */
export const bulletGlyphs: Record<string, Record<string, string>> = {
  ORVUWingdings: {
    n: path('M18 18h64v64h-64z'),
    l: picture('<circle cx="50" cy="50" r="34"/>'),
    ü: path('M12 54 22 46 40 68 80 12 90 18 42 90z'),
    '«': path('M50 8 60.6 38.4 92.8 39.1 67.1 58.5 76.5 89.4 50 71 23.5 89.4 32.9 58.5 7.2 39.1 39.4 38.4z'),
    '§': path('M34 34h32v32h-32z'),
    Ø: path('M12 16 90 50 12 84 34 50z'),
    u: path('M50 12 88 50 50 88 12 50z'),
    v: path('M50 6 68 24 50 42 32 24z M76 32 94 50 76 68 58 50z M50 58 68 76 50 94 32 76z M24 32 42 50 24 68 6 50z'),
    q: path('M12 12h64v64h-64z M19 19v50h50v-50z M82 22h8v68h-68v-8h60z'),
  },
  ORVUWingdings2: {
    P: path('M12 54 22 46 40 68 80 12 90 18 42 90z'),
    O: path('M20 12 50 42 80 12 88 20 58 50 88 80 80 88 50 58 20 88 12 80 42 50 12 20z'),
    R: path(`${frame} M30 52 36 46 46 58 66 30 72 34 47 70z`),
    T: path(`${frame} M34 29 50 45 66 29 71 34 55 50 71 66 66 71 50 55 34 71 29 66 45 50 29 34z`),
    '£': path(frame),
  },
  ORVUWingdings3: {
    u: path('M22 14 84 50 22 86z'),
  },
  ORVUSymbol: {
    '·': picture('<circle cx="50" cy="54" r="19"/>'),
  },
}
