import { Emitter } from '../kernel/base/Emitter'

export interface TextEditableChange {
  id: string
  isEditable: boolean
}

/** Knows which texts of the page are being edited. */
class TextEditorManager {
  private editingIds = new Set<string>()
  private textIsEditableChanged = new Emitter<TextEditableChange>()

  onTextIsEditableChanged = this.textIsEditableChanged.event

  /** Editors tell here when editing begins and ends. */
  setTextEditable(id: string, isEditable: boolean) {
    if (isEditable === this.isTextEditable(id)) return
    if (isEditable) this.editingIds.add(id)
    else this.editingIds.delete(id)
    this.textIsEditableChanged.fire({ id, isEditable })
  }

  isTextEditable(id: string) {
    return this.editingIds.has(id)
  }

  isAnyTextEditing() {
    return this.editingIds.size > 0
  }
}

export const textEditorManager = new TextEditorManager()
