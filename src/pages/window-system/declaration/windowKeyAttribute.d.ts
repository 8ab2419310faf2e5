import 'react'

declare module 'react' {
  interface HTMLAttributes<T> {
    /** Key of the window that the element stands for. */
    windowkey?: string
  }
}
