type FontClass = 'sans_serif' | 'serif' | 'mono'

/** A family name, or the name that users see with the one that the page renders. */
type ClassifiedFamily = string | [displayName: string, renderName: string]

export interface ClassifiedFontFamiliesInfo {
  classifiedFontFamilies: Record<FontClass, ClassifiedFamily[]>
  /** The fallbacks of each class as one text, names joined by ",", and groups of families that stand in for another. */
  fallbackRules?: Record<FontClass, string> & { custom?: string[][] }
}

const fontClasses: FontClass[] = ['sans_serif', 'serif', 'mono']

export class FontFallback {
  private info?: ClassifiedFontFamiliesInfo
  private renderNames = new Map<string, string>()
  private readonly classes = new Map<string, FontClass | ''>()

  /** The first record holds; later ones change nothing. */
  setAllClassifiedFontFamilies(info: ClassifiedFontFamiliesInfo) {
    this.info ??= info
  }

  getAllClassifiedFontFamilies(): ClassifiedFontFamiliesInfo | undefined {
    return this.info
  }

  getRenderFontFamily(family: string): string {
    if (!this.renderNames.size && this.info) {
      const pairs = Object.values(this.info.classifiedFontFamilies).flat().filter(Array.isArray)
      this.renderNames = new Map(pairs as [string, string][])
    }
    return this.renderNames.get(family) ?? family
  }

  getFontClassify(family: string): FontClass | '' {
    const known = this.classes.get(family)
    if (known !== undefined || !this.info) return known ?? ''

    const { classifiedFontFamilies } = this.info
    const found = fontClasses.find((name) => classifiedFontFamilies[name].flat().includes(family)) ?? ''
    this.classes.set(family, found)
    return found
  }

  /** Names joined by ",". */
  getFontFallbackRules(family: string): string {
    const rules = this.info?.fallbackRules
    if (!rules) return 'Arial'

    const group = rules.custom?.find((names) => names.includes(family))
    if (group) return group.filter((name) => name !== family).join()

    const fontClass = this.getFontClassify(family)
    return fontClass ? rules[fontClass] : 'Arial'
  }

  /** The families to draw and measure with. One that is among its own fallbacks gets none. */
  getRenderFontFamilyRules(family: string): string {
    const renderName = this.getRenderFontFamily(family)
    const fallbacks = this.getFontFallbackRules(renderName)
    return !fallbacks || fallbacks.split(',').includes(renderName) ? renderName : `${renderName},${fallbacks}`
  }
}

/** One for the page: the first editor that hands in its font classes fixes them for all. */
export const FontFallbackResolver = new FontFallback()
