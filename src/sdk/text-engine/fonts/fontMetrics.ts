/**
 * The vertical metrics of well-known fonts, as the font files state them: units per em, ascent, descent and line gap.
 * They keep the height of a text the same on machines that lack its font.
 */
const fontFileMetrics: [families: string[], em: number, ascent: number, descent: number, gap: number][] = [
  [['Arial'], 2048, 1854, 434, 67],
  [['Times New Roman'], 2048, 1825, 443, 87],
  [['Courier New'], 2048, 1705, 615, 0],
  [['Georgia'], 2048, 1878, 449, 0],
  [['Tahoma'], 2048, 2049, 423, 0],
  [['Trebuchet MS'], 2048, 1923, 455, 0],
  [['Verdana'], 2048, 2059, 430, 0],
  [['Comic Sans MS'], 2048, 2257, 597, 0],
  [['Impact'], 2048, 2066, 432, 0],
  [['Calibri', 'Candara', 'Constantia', 'Corbel'], 2048, 1536, 512, 452],
  [['Cambria'], 2048, 1946, 455, 0],
  [['Consolas'], 2048, 1521, 527, 350],
  [['Palatino Linotype'], 2048, 1499, 582, 682],
  [['Lucida Sans Unicode'], 2048, 2246, 901, 0],
  [['Lucida Console'], 2048, 1616, 432, 0],
  [['Wingdings'], 2048, 1841, 431, 0],
  [['Webdings'], 2048, 1638, 410, 0],
  [
    ['Segoe UI', 'Segoe UI Emoji', 'Segoe UI Historic', 'Segoe UI Symbol', 'Ebrima', 'Gadugi', 'Nirmala UI'],
    2048,
    2210,
    514,
    0,
  ],
  [['Segoe Print'], 2048, 2578, 1041, 0],
  [['Microsoft Himalaya'], 2048, 1212, 836, 0],
  [['Microsoft YaHei', '微软雅黑'], 2048, 2167, 536, 0],
  [['Microsoft YaHei UI'], 2048, 2080, 521, 0],
  [['宋体', '新宋体', '黑体', '楷体', '仿宋', '隶书', '幼圆'], 256, 220, 36, 36],
  [['MS Gothic', 'MS PGothic', 'MS UI Gothic', 'SimSun-ExtB'], 256, 220, 36, 0],
  [['Yu Gothic'], 2048, 1802, 246, 1233],
]

/** Fonts of which only the line height is known. */
const knownLineHeights = {
  'AGA Arabesque Desktop': 1,
  'Bookshelf Symbol 7': 1,
  'HoloLens MDL2 Assets': 1,
  Marlett: 1,
  'Segoe MDL2 Assets': 1,
  'Malgun Gothic': 1.330078125,
  'Microsoft JhengHei': 1.330078125,
  'Palace Script MT': 0.92626953125,
  'Javanese Text': 2.2705078125,
  DravoEn: 1.150390625,
}

/** Measured: the glyphs' usual top. */
const knownToplines: Record<string, number> = {
  微软雅黑: 0.36107514880952385,
  Arial: 0.24686941964285725,
  'Times New Roman': 0.31002697172619065,
  宋体: 0.32620535714285726,
  'Microsoft YaHei UI': 0.32107514880952404,
  'Segoe UI': 0.4254241071428573,
  Webdings: -0.14266183035714275,
}

/** Em: the usual height of a glyph, for fonts whose topline was not measured. */
const usualGlyphHeight = 0.65

const defaultLineHeight = 1.18

/** Line height by family name, in font sizes. Names compare exactly. */
export const FontLineSpacingTable: Readonly<Record<string, number>> = {
  ...knownLineHeights,
  ...Object.fromEntries(
    fontFileMetrics.flatMap(([families, em, ascent, descent, gap]) =>
      families.map((family) => [family, (ascent + descent + gap) / em]),
    ),
  ),
}

export interface FontBaseline {
  name: string
  /** From the top of the line's box, in font sizes, as is the topline. */
  baseline: number
  topline: number
}

export const FontBaselineTable: Readonly<Record<string, FontBaseline>> = Object.fromEntries(
  fontFileMetrics
    .flatMap(([families, em, ascent, , gap]) =>
      families.map((name) => {
        const baseline = (ascent + gap / 2) / em
        return { name, baseline, topline: knownToplines[name] ?? baseline - usualGlyphHeight }
      }),
    )
    // Microsoft YaHei is known here under its Chinese name only; its English one finds the default, which is the same.
    .filter(({ name }) => name !== 'Microsoft YaHei')
    .map((record) => [record.name, record]),
)

export const DefaultFontBaseline = FontBaselineTable['微软雅黑']

export function lineHeightRatio(family: string): number {
  return FontLineSpacingTable[family] ?? defaultLineHeight
}
