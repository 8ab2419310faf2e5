/**
 * Makes the SDK's pictures, sounds and fonts, and the table that names them: `npx tsx tools/assets/makeAssets.ts`.
 * Needs the Debian packages espeak-ng and lame. Run it after a change here, and commit what it writes.
 */
import { createHash } from 'node:crypto'
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import sharp, { type Sharp } from 'sharp'
import svg2ttf from 'svg2ttf'
import { assetKeys } from './assetKeys.ts'
import { animations, controlIconSheet, drawings } from './drawings.ts'
import { makePinyinRecordings } from './pinyinRecordings.ts'
import { isSound, makeSound } from './sounds.ts'

const assets = resolve(import.meta.dirname, '../../src/sdk/assets')
const storage = resolve(assets, 'public/orvu-cloud_assets')

/** Keys that show another key's file. */
const sharedFiles: Record<string, string> = {
  activity_judge_order_Pause: 'activity_Pause',
  activity_judge_order_Pause_Hover: 'activity_Pause_Hover',
  activity_judge_order_Pause_Pressed: 'activity_Pause_Pressed',
  activity_audio_right2: 'activity_audio_right',
  piano_halfNote: 'piano_half',
}

/** Carries its key, so that no two keys share a file because they look alike. */
const toPng = (picture: Sharp, name: string) =>
  picture
    .withExif({ IFD0: { ImageDescription: name } })
    .png({ palette: true, effort: 10 })
    .toBuffer()

async function animate({ width, height, at }: (typeof animations)[string]) {
  const frames = 16
  const pictures = Array.from({ length: frames }, (_, index) =>
    sharp(Buffer.from(at(index / frames)))
      .ensureAlpha()
      .raw()
      .toBuffer(),
  )
  const strip = Buffer.concat(await Promise.all(pictures))
  const raw = { width, height: height * frames, channels: 4, pageHeight: height } as const
  return sharp(strip, { raw })
    .webp({ loop: 0, delay: Array<number>(frames).fill(60), lossless: true })
    .toBuffer()
}

/** For pictures that nothing shows yet. */
const greySquare = () => sharp({ create: { width: 32, height: 32, channels: 3, background: '#E5E6EB' } })

/** One private sign and no letters: text set in it shows in the next font of the list. */
function emptyFont(name: string) {
  const face = `<font-face font-family="${name}" units-per-em="1000" ascent="800" descent="-200"/>`
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="${name}" horiz-adv-x="500">${face}<missing-glyph/><glyph unicode="&#xE000;" d="M0 0h500v500h-500z"/></font></defs></svg>`
  return Buffer.from(svg2ttf(font, { ts: 0 }).buffer)
}

async function makeFile(name: string): Promise<Buffer> {
  if (name === 'audio_plyr') return Buffer.from(controlIconSheet())
  if (name.startsWith('font_')) return emptyFont(name)
  if (isSound(name)) return makeSound(name)
  if (animations[name]) return animate(animations[name])
  return toPng(drawings[name] ? sharp(Buffer.from(drawings[name])) : greySquare(), name)
}

function extensionOf(name: string) {
  if (name.startsWith('piano_audio_')) return '.mp3'
  return /^piano_(do|re|mi|fa|sol|si|.+_(foucs|press)_key)$/.test(name) ? '.png' : ''
}

rmSync(storage, { recursive: true, force: true })
mkdirSync(storage, { recursive: true })
const table: Record<string, string> = {}
for (const key of assetKeys) {
  const name = key.replace('orvu_images_', '')
  const content = await makeFile(sharedFiles[name] ?? name)
  table[key] = createHash('md5').update(content).digest('hex') + extensionOf(name)
  writeFileSync(resolve(storage, table[key]), content)
}
writeFileSync(resolve(assets, 'assetFiles.json'), `${JSON.stringify(table, undefined, 2)}\n`)

const recordings = makePinyinRecordings()
for (const [name, content] of recordings.files) writeFileSync(resolve(storage, name), content)
writeFileSync(resolve(assets, 'pinyinRecordings.json'), `${JSON.stringify(recordings.table, undefined, 2)}\n`)
