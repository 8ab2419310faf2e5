/** Glyphs are measured one by one, so the page must not move neighbours together or apart. */
export const glyphSpacing = {
  'font-kerning': 'none',
  'font-variant-ligatures': 'none',
  'letter-spacing': 'normal',
  'word-spacing': 'normal',
  'text-spacing-trim': 'space-all',
  'text-autospace': 'no-autospace',
}
