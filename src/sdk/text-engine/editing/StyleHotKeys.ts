import type { DocumentManager } from './DocumentManager'
import type { TextArea } from './TextArea'
import type { RunProperty } from '../values/RunProperty'
import type { StyleOperation } from './HotKeyMap'

/** Bold, italic and underline by key: off only where all of the text has it. */
export const StyleHotKeys = {
  SetStyle({ DocumentManager: documentManager }: Pick<TextArea, 'DocumentManager'>, operation: StyleOperation) {
    StyleHotKeys[`On${operation}`](documentManager)
  },

  OnToggleBold(documentManager: DocumentManager) {
    const isBold = hasEverywhere(documentManager, (run) => run.FontWeight === 'Bold')
    documentManager.SetFontWeight(isBold ? 'Normal' : 'Bold')
  },

  OnToggleItalic(documentManager: DocumentManager) {
    const isItalic = hasEverywhere(documentManager, (run) => run.FontStyle === 'Italic')
    documentManager.SetFontStyle(isItalic ? 'Normal' : 'Italic')
  },

  OnToggleUnderline(documentManager: DocumentManager) {
    const isUnderlined = hasEverywhere(documentManager, (run) => run.Underline === 'Underline')
    documentManager.SetUnderline(isUnderlined ? 'None' : 'Underline')
  },
}

/** Without a selection, what will be typed next decides. */
function hasEverywhere(documentManager: DocumentManager, test: (run: RunProperty) => boolean): boolean {
  const segment = documentManager.GetPropertySetSegment()
  if (!segment.Length) return test(documentManager.PropertyManager.CurrentRunProperty)
  return documentManager.GetRunPropertiesBySegment(segment).all(test)
}
