import { injectable } from '../di/container'

export interface IDisposable {
  dispose(): void
}

function refuseItself(owner: object, disposable: unknown) {
  if (owner === disposable) throw new Error('Cannot register a disposable on itself!')
}

/** Holds what must be released together. */
export class DisposableStore implements IDisposable {
  private _toDispose = new Set<IDisposable>()
  private _isDisposed = false

  /** After `dispose` the object is handed back and not kept: it is no longer this store's to release. */
  add<T extends IDisposable | null | undefined>(disposable: T): T {
    if (!disposable) return disposable
    refuseItself(this, disposable)
    if (!this._isDisposed) this._toDispose.add(disposable)
    return disposable
  }

  clear() {
    try {
      for (const disposable of this._toDispose) disposable.dispose()
    } finally {
      this._toDispose.clear()
    }
  }

  dispose() {
    if (this._isDisposed) return
    this._isDisposed = true
    this.clear()
  }
}

/** Base of everything that subscribes: hand each subscription to `_register` on the line that takes it. */
@injectable()
export class Disposable implements IDisposable {
  static readonly None: IDisposable = Object.freeze({ dispose() {} })

  protected _store = new DisposableStore()

  dispose() {
    this._store.dispose()
  }

  protected _register<T extends IDisposable | null | undefined>(disposable: T): T {
    refuseItself(this, disposable)
    return this._store.add(disposable)
  }
}
