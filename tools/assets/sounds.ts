/*
 * Turns the name of a sound into the bytes of an MP3. A prefix decides the way: dictation prompts
 * are spoken by espeak-ng, while piano notes and effects are described as lists of voices, which
 * are added up into 16-bit samples. Both ways end in lame, and the name goes along as the title
 * tag. The two programs run as child processes that block until they finish, and a failure of
 * either one throws.
 */
import { execFileSync } from 'node:child_process'

const sampleRate = 22050

/** One part of a sound. Frequencies are in hertz, times in seconds. */
interface Voice {
  at?: number
  seconds: number
  /** Left out for noise. */
  from?: number
  /** Where the pitch slides to. */
  to?: number
  loudness?: number
  /** Share of the length in which the voice swells; it fades during the rest. */
  attack?: number
  /** For noise, from 0 (hiss) to 1 (rumble). */
  softness?: number
}

/** The same noise in every run, so that files keep their hashes. */
function makeNoise(softness: number) {
  let seed = 1
  let last = 0
  return () => {
    // The division below maps the seed to the range from -1 up to 1: the first call gives
    // 1103527590, and so about 0.028.
    seed = (seed * 1103515245 + 12345) % 2147483648
    last = last * softness + (seed / 1073741824 - 1) * (1 - softness)
    // Averaging with the previous value makes soft noise quieter, so it is raised again, by 3.85
    // at softness 0.95.
    return last * (1 + 3 * softness)
  }
}

/**
 * Needs at least one voice, as the maximum of an empty list is no valid length. The result lasts
 * until the latest end of a voice, not for the sum of their lengths.
 */
function mix(voices: Voice[]): Int16Array {
  const seconds = Math.max(...voices.map((voice) => (voice.at ?? 0) + voice.seconds))
  const samples = new Float32Array(Math.ceil(seconds * sampleRate))
  for (const { at = 0, seconds: length, from, to = from, loudness = 0.5, attack = 0.02, softness = 0 } of voices) {
    const first = Math.round(at * sampleRate)
    const count = Math.floor(length * sampleRate)
    const noise = makeNoise(softness)
    let phase = 0
    for (let index = 0; index < count; index++) {
      const time = index / count
      // A straight rise, then a squared fall to zero: with attack 0.02, the level at time 0.51 is
      // (0.49 / 0.98)², or 0.25.
      const envelope = time < attack ? time / attack : ((1 - time) / (1 - attack)) ** 2
      // The phase is summed up sample by sample, so a sliding pitch goes on without jumps. It
      // stays at zero for noise, which doesn't use it.
      phase += (2 * Math.PI * ((from ?? 0) + ((to ?? 0) - (from ?? 0)) * time)) / sampleRate
      const wave =
        from === undefined ? noise() : Math.sin(phase) + 0.3 * Math.sin(2 * phase) + 0.1 * Math.sin(3 * phase)
      samples[first + index] += wave * envelope * loudness
    }
  }
  // Overlapping voices can add up to more than 1. The curve of tanh bends them instead of cutting
  // them off, and keeps within 32000, below the 16-bit limit: a sum of 1.5 becomes 28964.
  return Int16Array.from(samples, (value) => Math.tanh(value) * 32000)
}

const encoder = ['--quiet', '-m', 'm', '-b', '32']

function encode(voices: Voice[], title: string) {
  // Raw samples have no header, so lame must be told their format, with the rate in kilohertz
  // (22.05). The output of espeak-ng brings its own header and needs none of this.
  const format = ['-r', '-s', String(sampleRate / 1000), '--bitwidth', '16', '--signed', '--little-endian']
  const input = Buffer.from(mix(voices).buffer)
  // The encoder warns about raw input; with its messages piped, they come along only when it fails.
  return execFileSync('lame', [...encoder, ...format, '--tt', title, '-', '-'], { input, stdio: 'pipe' })
}

function speak(text: string, voice: string, title: string) {
  const speech = execFileSync('espeak-ng', ['-v', voice, '-s', '150', '--stdout', text])
  return execFileSync('lame', [...encoder, '--tt', title, '-', '-'], { input: speech })
}

const noteHz = (semitonesFromA4: number) => 440 * 2 ** (semitonesFromA4 / 12)

/** Notes of equal length, one after another, counted in semitones from A4. */
const melody = (notes: number[], step = 0.12): Voice[] =>
  notes.map((note, index) => ({ at: index * step, seconds: step * 3, from: noteHz(note), loudness: 0.4 }))

/**
 * The first hit starts at 0 and the last at (count - 1) * step, so 40 hits of 0.12 seconds, 0.045
 * apart, last 1.875 seconds.
 */
const hits = (count: number, step: number, hit: Omit<Voice, 'at'>): Voice[] =>
  Array.from({ length: count }, (_, index) => ({ ...hit, at: index * step }))

/**
 * Looked up by the full name of the sound. Voices without `at` start together at 0.
 */
const effects: Record<string, Voice[]> = {
  animation_audio_Applause: hits(40, 0.045, { seconds: 0.12, loudness: 0.5, softness: 0.4 }),
  animation_audio_Arrow: [
    { seconds: 0.35, attack: 0.7, softness: 0.3 },
    { at: 0.33, seconds: 0.3, from: 160, to: 90 },
  ],
  animation_audio_Bomb: [
    { seconds: 1.6, loudness: 1.5, softness: 0.95 },
    { seconds: 0.8, from: 90, to: 30 },
  ],
  animation_audio_Camera: [{ seconds: 0.04 }, { at: 0.12, seconds: 0.06, softness: 0.5 }],
  animation_audio_Cashreg: [
    { seconds: 0.08, softness: 0.5 },
    { at: 0.12, seconds: 0.9, from: 2100, loudness: 0.3 },
  ],
  animation_audio_Chimes: melody([15, 12, 8, 3, 0], 0.18),
  animation_audio_Coin: [
    { seconds: 0.08, from: 988, loudness: 0.3 },
    { at: 0.08, seconds: 0.5, from: 1319, loudness: 0.3 },
  ],
  animation_audio_Drumroll: hits(30, 0.05, { seconds: 0.09, loudness: 0.7, softness: 0.8 }),
  animation_audio_Laser: [{ seconds: 0.35, from: 1800, to: 200, loudness: 0.3 }],
  animation_audio_Wind: [{ seconds: 2.2, attack: 0.5, loudness: 0.8, softness: 0.93 }],

  activity_audio_Button: [{ seconds: 0.08, from: 700, to: 500 }],
  activity_audio_ReadyGo: [...hits(2, 0.5, { seconds: 0.3, from: 523 }), { at: 1, seconds: 0.7, from: 1046 }],
  activity_audio_click: [{ seconds: 0.05, from: 1200, to: 900, loudness: 0.4 }],
  activity_audio_get_in: [{ seconds: 0.18, from: 400, to: 800, loudness: 0.4 }],
  activity_audio_moveback: [{ seconds: 0.22, from: 700, to: 300, loudness: 0.4 }],
  activity_audio_right: melody([3, 7, 12]),
  activity_audio_victory: melody([3, 3, 3, 7, 10, 7, 10, 15], 0.15),
  activity_audio_wrong2: melody([-9, -14], 0.2),

  timer_TimerWarning: hits(2, 0.25, { seconds: 0.2, from: 880 }),
  timer_TimerEnding: hits(6, 0.3, { seconds: 0.25, from: 1175 }),
}

/** The keys of a computer keyboard, row by row, are the white keys from C2 up; with Shift, the black ones. */
const pianoKeys = [...'1234567890QWERTYUIOPASDFGHJKLZXCVBNM'].map((key) => key.charCodeAt(0))
/**
 * Semitones from C to each white key of an octave.
 */
const whiteKeys = [0, 2, 4, 5, 7, 9, 11]

function pianoNote(name: string): Voice[] {
  // The digits are a character code from `pianoKeys`, after "a" for a white key or "b" for the
  // black one above it. A name without this ending throws here.
  const [, color, code] = /(a|b)(\d+)$/.exec(name)!
  const place = pianoKeys.indexOf(Number(code))
  // For "b81", the key Q has place 10: one octave (12), the fourth white key (5) and one for black
  // make 18. C2 lies 33 semitones below A4, so the note is -15 from A4, about 185 Hz.
  const semitonesFromC2 = Math.floor(place / 7) * 12 + whiteKeys[place % 7] + (color === 'b' ? 1 : 0)
  return [{ seconds: 1, from: noteHz(semitonesFromC2 - 33), attack: 0.005 }]
}

const prompts: Record<string, string> = {
  prepare: '请调节音量',
  hello: 'Hello',
  hello_chinese: '你好',
  sdictation: '本次听写共',
  dictation: '个词语',
  stick: '每个词语读',
  tick: '遍',
  sinterval: '书写时间',
  interval: '秒',
  startdictation: '现在开始听写',
  finish: '听写结束',
  liang: '两',
  three: '三',
  five: '五',
  ten: '十',
  fifteen: '十五',
  twenty: '二十',
}

function prompt(name: string, title: string) {
  // The word is matched lazily, so that a speaker at the end is split off:
  // "dictation_audio_Ready_hello_male" gives "hello" and "male". Without a speaker, the female
  // voice is used.
  const [, word, speaker] = /^dictation_audio_(?:Ready_)?(.+?)(?:_(female|male))?$/.exec(name)!
  const language = word === 'hello' ? 'en' : 'cmn'
  // A word that isn't in the table is spoken as it stands.
  return speak(prompts[word] ?? word, `${language}+${speaker === 'male' ? 'm3' : 'f3'}`, title)
}

export const isSound = (name: string) => /_audio_|^timer_/.test(name)

/** An MP3 file. Sounds that nothing plays yet are a short tone. */
export function makeSound(name: string): Buffer {
  // The name becomes the title tag, so sounds that are otherwise alike still differ in their
  // bytes, and in the hash that names their files.
  if (name.startsWith('dictation_')) return prompt(name, name)
  if (name.startsWith('piano_')) return encode(pianoNote(name), name)
  return encode(effects[name] ?? [{ seconds: 0.1, from: 600, loudness: 0.3 }], name)
}
