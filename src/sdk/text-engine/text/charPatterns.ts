const whiteSpace = '\\t-\\r \\u00A0\\u1680\\u2000-\\u200A\\u2028\\u2029\\u202F\\u205F\\u3000\\uFEFF'
const ideographs = '\\u4E00-\\u9FBB'

/** Classes of UTF-16 code units. Patterns that find runs are global: use them with `match` or `matchAll`. */
export const CharPatterns = {
  /** A unit that may open a char of two units. */
  Utf16Surrogates: /[\uD800-\uDFFF\u2300-\u23FF]/,
  /** A unit that may close one. */
  Utf16Surrogates2: /[\uDC00-\uDFFF]|[\uFE00-\uFE0F]/,
  /** A surrogate pair, or a technical sign with its variation selector. */
  Utf16Char: /[\uD800-\uDBFF][\uDC00-\uDFFF]|[\u2300-\u23FF][\uFE00-\uFE0F]/g,
  /** Chars that stay on one line when they fit. */
  ContinuousPhrase: new RegExp(`[^${ideographs}${whiteSpace}\\uFFFD\\uFFFE]+`, 'g'),
  /** Chars between any two of which a line may break. */
  IndependentPhrase: new RegExp(`[${ideographs}${whiteSpace}\\uFFFD]+`, 'g'),
  /** Punctuation below U+10000: two broken surrogates side by side must not read as a mark. */
  Interpunction: /[^\P{P}\u{10000}-\u{10FFFF}]+/gu,
  LeftSurroundInterpunction: /["'“‘《[【]/,
  /** Units up to U+00FF. */
  English: /[^\u0100-\uFFFF]/,
  Number: /[0-9]/,
  Mongolian: /[\u1800-\u18AF]/,
  ChineseSymbolNeedRotation: /[—…\u3008-\u3011\u3014-\u301B\uFE59-\uFE5E（）%&()[{}]/,
  MarkerStringNeedRotation: /[▶√0-9A-Za-z\u2460-\u249B\u3251-\u3289\u32B1-\u32CB\u2160-\u217B]/,
} as const
