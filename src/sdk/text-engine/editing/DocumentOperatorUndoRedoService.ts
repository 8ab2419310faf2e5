import type { DocumentManager } from './DocumentManager'
import { DocumentManagerEvent } from '../values/enums'
import type { CharChangeEventArgs, StyleChangeEventArgs } from '../values/events'
import { CharChangeOperation, readFormat, StyleChangeOperation, type DocumentFormat } from './undoOperations'

/** Makes each change of a document one step of its undo history. */
export class DocumentOperatorUndoRedoService {
  private readonly documentManager: DocumentManager
  /** Before the change that is under way. */
  private before?: DocumentFormat

  constructor(documentManager: DocumentManager) {
    this.documentManager = documentManager
    documentManager.on(DocumentManagerEvent.DocumentChanging, this.handleChanging)
    documentManager.on(DocumentManagerEvent.StyleChanging, this.handleChanging)
    documentManager.on(DocumentManagerEvent.DocumentChanged, this.handleDocumentChanged)
    documentManager.on(DocumentManagerEvent.StyleChanged, this.handleStyleChanged)
  }

  removeEvent() {
    this.documentManager.remove(DocumentManagerEvent.DocumentChanging, this.handleChanging)
    this.documentManager.remove(DocumentManagerEvent.StyleChanging, this.handleChanging)
    this.documentManager.remove(DocumentManagerEvent.DocumentChanged, this.handleDocumentChanged)
    this.documentManager.remove(DocumentManagerEvent.StyleChanged, this.handleStyleChanged)
  }

  private readonly handleChanging = ({ IsFromUndoRedo }: CharChangeEventArgs | StyleChangeEventArgs) => {
    if (IsFromUndoRedo) return
    this.before = this.documentManager.IsUndoRedoEnabled ? readFormat(this.documentManager) : undefined
  }

  private readonly handleDocumentChanged = (args: CharChangeEventArgs) => {
    if (args.IsFromUndoRedo || !this.before) return
    const after = readFormat(this.documentManager)
    this.documentManager.InsertOperation(new CharChangeOperation(this.documentManager, args, this.before, after))
  }

  private readonly handleStyleChanged = (args: StyleChangeEventArgs) => {
    if (args.IsFromUndoRedo || !this.before) return
    const after = readFormat(this.documentManager)
    this.documentManager.InsertOperation(new StyleChangeOperation(this.documentManager, args, this.before, after))
  }
}
