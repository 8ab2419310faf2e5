import type { ComponentType } from 'react'
import { WindowFrame } from './WindowFrame'

/** Wraps the page of a child window. The frame finds its window by the page's own key; the argument is for the reader. */
export function withWindowProvider(_windowKey: string) {
  return <Props extends object>(Page: ComponentType<Props>) =>
    function WindowPage(props: Props) {
      return (
        <WindowFrame>
          <Page {...props} />
        </WindowFrame>
      )
    }
}
