declare module 'svg2ttf' {
  /** Turns the text of an SVG font into a TrueType one. `ts` is the creation time in seconds. */
  export default function svg2ttf(svgFont: string, options?: { ts?: number }): { buffer: Uint8Array }
}
