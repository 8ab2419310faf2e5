/*
 * Checks which tabs appear for a selection, which one is in front and how often its adapter is
 * updated. `withPanels` registers a fixed set of panels on a two-slide kernel and returns the
 * handles the tests need. Time stands still until a test moves it: the debounce runs on fake
 * timers, and idle callbacks wait in `whenIdle` until they are called by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  IPropertyPanelProvider,
  PropertyPanelRefresh,
  PropertyPanelTarget,
} from '../../kernel/ids/IPropertyPanelProvider'
import type { PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testKernel } from '../../testing/testKernel'

const whenIdle: (() => void)[] = []

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('requestIdleCallback', (callback: () => void) => whenIdle.push(callback))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Panels for everything, for texts and for shapes, and two for slides. */
function withPanels() {
  const { get, addElement } = testKernel({ slides: 2 })
  const provider = get(IPropertyPanelProvider)
  const updates: string[] = []
  let bringTextToFront = () => {}
  const register = (key: string, options: Partial<PropertyPanelEntry> = {}) => {
    // The provider creates adapters with `new`, so a class is needed; its update only notes the
    // panel's key.
    class Adapter {
      update = () => void updates.push(key)
    }
    const entry = { key, name: key, component: () => null, category: PropertyPanelTarget.Element, adapter: Adapter }
    provider.register({ ...entry, ...options })
  }
  // Fits when every selected id starts with the given text. The elements added below have ids such
  // as `element-1`, so `shape` fits them.
  const isOf = (type: string) => (_context: object, ids: string[]) => ids.every((id) => id.startsWith(type))
  register('any', { level: PropertyPanelRefresh.All })
  // Catches the callback the provider hands out at registration, so a test can act as the user
  // choosing this tab.
  register('text', { level: PropertyPanelRefresh.Partial, activated: (activate) => (bringTextToFront = activate) })
  // Comes first among the slide panels but never fits, so the tab without a selection has to be
  // `slide`.
  register('poem slide', { category: PropertyPanelTarget.Slide, isShow: () => false })
  register('slide', { category: PropertyPanelTarget.Slide })
  register('other slide', { category: PropertyPanelTarget.Slide })
  // Has no level and so gets `Single`, which puts it ahead of `text` and `any` although it is
  // registered last.
  register('shape', { isShow: isOf('element') })

  const selection = get(ISelectionService)
  const [first, second] = [addElement().id, addElement().id]
  return {
    stage: get(IStageService),
    register,
    updates,
    first,
    second,
    bringTextToFront: () => bringTextToFront(),
    select: (...ids: string[]) => selection.setSelectedElementIds(ids),
    shown: () => [provider.getStore().tabs.map(({ key }) => key), provider.getStore().currentTab],
  }
}

test('a selection shows its panels, the most specific one in front, and the user’s choice stays', () => {
  const { select, shown, first, second, bringTextToFront } = withPanels()
  select(first)
  expect(shown()).toEqual([['shape', 'text', 'any'], 'shape'])
  bringTextToFront()
  select(second)
  // Both elements give the same three keys, so `text` stays in front rather than giving way to
  // `shape`.
  expect(shown()).toEqual([['shape', 'text', 'any'], 'text'])
  select()
  expect(shown()).toEqual([['slide'], 'slide'])
})

test('the panel in front is updated once for a burst of changes', () => {
  const { select, updates, first, second } = withPanels()
  select(first)
  // Asks for a second update before 30 ms have passed, and the debounce merges it with the first.
  select(first, second)
  vi.advanceTimersByTime(30)
  expect(updates).toEqual(['shape'])
})

test('an element selected right after a slide switch keeps its panels', () => {
  const { stage, select, shown, first } = withPanels()
  select(first)
  stage.jumpSlide(1)
  stage.jumpSlide(0)
  select(first)
  // The refreshes of both slide switches run only now, after the selection. They have to read the
  // current selection; with the empty one they would show `slide`.
  whenIdle.splice(0).forEach((callback) => callback())
  expect(shown()[1]).toBe('shape')
})

test('a key is registered once', () => {
  expect(() => withPanels().register('text')).toThrow('register panel error: same key text')
})
