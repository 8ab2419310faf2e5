import { Component } from 'react'
import { DisposableStore, type IDisposable } from './Disposable'

/** Base of class-style views that subscribe: what is registered is released when the view unmounts. */
export class DisposableComponent<P = object, S = object> extends Component<P, S> {
  protected _store = new DisposableStore()

  componentWillUnmount() {
    this._store.dispose()
  }

  protected _register<T extends IDisposable | null | undefined>(disposable: T): T {
    return this._store.add(disposable)
  }
}
