/**
 * Makes the icon font and the bullet fonts of the courseware player, and the stylesheet that names the icons:
 * `npx tsx tools/fonts/makeFonts.ts`. Run it after a change here, and commit what it writes.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { Readable } from 'node:stream'
import { text } from 'node:stream/consumers'
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont'
import svg2ttf from 'svg2ttf'
import { compress } from 'wawoff2'
import { bulletGlyphs } from './bulletGlyphs.ts'
import { iconRuns } from './iconRuns.ts'

const project = resolve(import.meta.dirname, '../..')
const fonts = resolve(project, 'src/sdk/play/fonts')
const drawings = resolve(project, 'node_modules/@phosphor-icons/core/assets')

interface Glyph {
  name: string
  /**
   * The characters that show this glyph; there can be several for one drawing.
   */
  signs: string[]
  svg: string
}

async function makeFont(fontName: string, glyphs: Glyph[]): Promise<Uint8Array> {
  const stream = new SVGIcons2SVGFontStream({ fontName, fontHeight: 1024, descent: 128, normalize: true, round: 10 })
  // Reading starts before the glyphs are written, but the text is complete only after `end`, so it
  // must not be awaited earlier.
  const font = text(stream)
  for (const { name, signs, svg } of glyphs) {
    // The font stream takes each glyph as a stream of its own and finds the name and characters in
    // its `metadata`.
    const drawing = Object.assign(Readable.from([svg]), { metadata: { name, unicode: signs } })
    stream.write(drawing)
  }
  stream.end()
  // A fixed creation time keeps the date from changing the file in each run.
  return svg2ttf(await font, { ts: 0 }).buffer
}

function drawingOf(name: string) {
  const isFilled = name.startsWith('!')
  // "!stop" reads `fill/stop-fill.svg`, and "x" reads `regular/x.svg`. An unknown name throws and
  // ends the run.
  return readFileSync(resolve(drawings, isFilled ? `fill/${name.slice(1)}-fill.svg` : `regular/${name}.svg`), 'utf8')
}

const icons = Object.entries(iconRuns).flatMap(([first, run]) =>
  run
    .trim()
    .split(/\s+/)
    .map((entry, index) => {
      const [name, drawing] = entry.split('=')
      // The place in the run decides the code: the second entry of E800 gets E801. An entry put in
      // or taken out in the middle therefore moves all later ones of its run.
      return { name, drawing, code: Number.parseInt(first, 16) + index }
    }),
)

const iconFont = await makeFont(
  'fontello',
  icons.map(({ name, drawing, code }) => ({ name, signs: [String.fromCodePoint(code)], svg: drawingOf(drawing) })),
)
writeFileSync(resolve(fonts, 'fontello.ttf'), iconFont)
writeFileSync(resolve(fonts, 'fontello.woff2'), await compress(iconFont))

for (const [fontName, glyphs] of Object.entries(bulletGlyphs)) {
  const bullets = Object.entries(glyphs).map(([sign, svg]) => {
    // Presentations store the same letter in the private area too.
    const signs = [sign, String.fromCodePoint(0xf000 + sign.codePointAt(0)!)]
    // For "n" (6E), the signs are "n" itself and F06E, and the name is "u110".
    return { name: `u${sign.codePointAt(0)}`, signs, svg }
  })
  writeFileSync(resolve(fonts, `${fontName}.woff2`), await compress(await makeFont(fontName, bullets)))
}

/**
 * Each bullet font gets two family names, with and without a final "W", that load the same file.
 */
const bulletFaces = Object.keys(bulletGlyphs).flatMap((fontName) =>
  ['', 'W'].map(
    (ending) => `@font-face {\n  font-family: ${fontName}${ending};\n  src: url('./${fontName}.woff2');\n}\n`,
  ),
)
/**
 * Writes the code as a CSS escape, such as `\e801`, under the same name that the run gives the
 * icon.
 */
const iconRules = icons.map(({ name, code }) => `.icon-${name}::before {\n  content: '\\${code.toString(16)}';\n}\n`)
writeFileSync(
  resolve(fonts, 'icons.css'),
  `/* Written by tools/fonts/makeFonts.ts. */
@font-face {
  font-family: fontello;
  font-weight: normal;
  font-style: normal;
  src:
    url('./fontello.woff2') format('woff2'),
    url('./fontello.ttf') format('truetype');
}

[class^='icon-']::before,
[class*=' icon-']::before {
  display: inline-block;
  width: 1em;
  margin-right: 0.2em;
  margin-left: 0.2em;
  font-weight: normal;
  font-style: normal;
  font-variant: normal;
  font-family: fontello;
  line-height: 1em;
  text-align: center;
  text-decoration: inherit;
  text-transform: none;
  speak: never;
  -webkit-font-smoothing: antialiased;
  -moz-osx-font-smoothing: grayscale;
}

${iconRules.join('\n')}
${bulletFaces.join('\n')}`,
)
