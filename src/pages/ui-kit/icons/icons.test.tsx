import { createRef } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { CloseIcon } from './kitIcons'

test('what the caller passes replaces the defaults of an icon, and its ref reaches the graphic', () => {
  expect(renderToStaticMarkup(<CloseIcon />)).toContain('class="pa-icon"')
  const graphic = createRef<SVGSVGElement>()
  const root = createRoot(document.createElement('div'))
  flushSync(() => root.render(<CloseIcon ref={graphic} className="mine" style={{ color: 'red' }} />))
  expect(graphic.current?.getAttribute('class')).toBe('mine')
  expect(graphic.current?.style.verticalAlign).toBe('')
  root.unmount()
})
