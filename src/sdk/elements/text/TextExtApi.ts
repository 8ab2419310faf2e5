import { TextElementExtApi } from '../../text-layer/TextElementExtApi'
import { fontCatalog, type CatalogFont } from '../../text-layer/fonts/fontCatalog'
import { fontCheck } from '../../text-layer/fonts/fontCheck'
import type { TextController } from './TextController'

/** What hosts can do with text boxes: the selected ones, and new ones. */
export class TextExtApi extends TextElementExtApi<TextController> {
  /** The names of those fonts that this machine can draw; of all known ones without a list. None if the list is damaged. */
  async getSupportFont(fonts: CatalogFont[] = []): Promise<string[]> {
    try {
      return await this.findSupportedFonts(fonts)
    } catch {
      // Hosts show the list as it comes, and do without.
      return []
    }
  }

  private async findSupportedFonts(fonts: CatalogFont[]): Promise<string[]> {
    const supported: string[] = []
    for (const font of fonts.length > 0 ? fonts : fontCatalog.getAllFontFamilies()) {
      const [name, family] = typeof font === 'string' ? [font, font] : font
      if (await fontCheck.isSupportFont(family)) supported.push(name)
    }
    return supported.sort()
  }
}
