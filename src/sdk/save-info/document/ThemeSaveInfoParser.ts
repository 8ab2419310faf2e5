import { anyKind, FieldsParser, number } from '../FieldsParser'

/** Which theme a slide or the board has. The board's theme also brings the background of new slides. */
export class ThemeSaveInfoParser extends FieldsParser {
  static saveName = 'Theme'
  protected static fields = { themeId: number(), themeBrush: anyKind }
}
