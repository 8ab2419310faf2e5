/* Older formulas have signs from the private characters of a symbol font. */

const privateUseGlyphTable = new Map(
  `
  F022∀ F024∃ F02F/ F03A: F03D= F040≅ F044△ F057Ω F05C∴ F05E⊥ F061α F062β F063χ F064δ F065ε F067γ F068η F069ι F06Aφ
  F06Bκ F06Cλ F06Dμ F06Eν F06Fο F070π F071θ F072ρ F073σ F074τ F075υ F077ω F078ξ F079ψ F07Aζ F0A5∞ F0AB↔ F0AC← F0AD↑
  F0AE→ F0B0° F0B1± F0B4× F0B5∝ F0B8÷ F0B9≠ F0BA≡ F0BB≈ F0BC… F0CA⊇ F0CB⊄ F0CC⊂ F0CD⊆ F0CE∈ F0CF∉ F0D5∏ F0D7· F0D8¬
  F0D9∧ F0DA∨ F0DB⇔ F0DE⇒ F0E5Σ F0EF| F0F2∫
  0302ˆ 0305⎯ 0361⌢ FF0D-
`
    .trim()
    .split(/\s+/)
    .map((entry) => [String.fromCharCode(Number.parseInt(entry.slice(0, 4), 16)), entry.slice(4)]),
)

/** The same text in standard characters. */
export function withStandardSigns(text: string): string {
  return text.replace(/[\u0302\u0305\u0361\uF020-\uF0FF\uFF0D]/g, (sign) => privateUseGlyphTable.get(sign) ?? sign)
}
