/*
 * Renders a small component and drives it through the updater, to show that the getter kept from
 * its first render is not stuck at that render's state. Each step runs in flushSync, so it is
 * rendered before the next one begins.
 */
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { useRefState } from './useRefState'

test('a callback made on the first render reads the state of today', () => {
  let readFromFirstRender: (() => { page: number; title: string }) | undefined
  let update!: ReturnType<typeof useRefState<{ page: number; title: string }>>[1]
  function Pager() {
    const [state, change, getLatest] = useRefState({ page: 1, title: 'Fractions' })
    readFromFirstRender ??= () => getLatest()
    update = change
    return <b>{state.page}</b>
  }
  const host = document.createElement('div')
  const root = createRoot(host)
  flushSync(() => root.render(<Pager />))
  flushSync(() => update({ page: 2 }))
  flushSync(() => update((previous) => ({ page: previous.page + 1 })))
  // A null patch changes nothing, so the page stays at 3.
  flushSync(() => update(() => null))
  expect(host.textContent).toBe('3')
  expect(readFromFirstRender?.()).toEqual({ page: 3, title: 'Fractions' })
  flushSync(() => root.unmount())
})
