/*
 * Checks which tool `SlotSelection` makes active and in what order it tells the others. Stub
 * services and item callbacks write into one shared list of events, so that a single comparison
 * covers the result and the order of calls. Each slot starts with the pen active, as that is the
 * key the stub service returns.
 */
import { expect, test } from 'vitest'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { SlotSelection } from './SlotSelection'

/** Writes down what happens in a slot with the pen active. */
function slotWithPen(defaultId = 'selector') {
  const events: string[] = []
  // The options are spread last, so a case could replace the callbacks that write the events.
  const item = (id: string, options: StageToolSlotItem): StageToolSlotItem => ({
    id,
    onClick: () => events.push(`${id} clicked`),
    onActiveStatusChange: (isActive) => events.push(`${id} ${isActive ? 'on' : 'off'}`),
    ...options,
  })
  const selection = new SlotSelection({
    stageToolService: {
      getActiveKey: () => 'pen',
      setActiveKey: () => {},
      // Tells which item the service would receive as the current tool.
      changeTool: (tool) => events.push(`now ${tool?.id}`),
    },
    eventService: { emit: (_name, key) => events.push(`told ${String(key)}`) },
    defaultId,
    onChange: () => {},
  })
  selection.setItems([
    item('selector', { activable: true }),
    item('pen', { activable: true }),
    item('toggle', { activable: true, canToggle: true }),
    item('undo', { canChangeActiveStatus: false }),
    item('more', {}),
    item('quiet', { preventDefault: true }),
  ])
  return { selection, events }
}

// Each row holds the clicked key, the tool active afterwards and the events in order. A click on
// an item that isn't `activable` is announced under the selector's key, INNER_SELECTOR, which
// differs from the id 'selector' used for the default item here.
for (const [key, active, expected] of [
  ['selector', 'selector', ['told selector', 'pen off', 'selector on', 'now selector', 'selector clicked']],
  ['pen', 'pen', ['told pen']],
  ['undo', 'pen', ['told INNER_SELECTOR', 'undo clicked']],
  ['more', 'selector', ['told INNER_SELECTOR', 'pen off', 'selector on', 'now selector', 'more clicked']],
  ['quiet', 'pen', ['quiet clicked']],
] as const)
  test(`while the pen is active, a click on ${key} makes ${active} the active tool`, () => {
    const { selection, events } = slotWithPen()
    selection.select(key)
    expect([selection.activeId, events]).toEqual([active, expected])
  })

test('a second click on a tool that can be switched off leaves none active', () => {
  // The first click moves from the pen to the toggle, the second finds it active and clears the
  // selection.
  const { selection } = slotWithPen()
  selection.select('toggle')
  selection.select('toggle')
  expect(selection.activeId).toBe('')
})

test('no tool at all is a wish that only slots without a default one follow', () => {
  // The first slot falls back to 'selector' and so keeps its pen; the second has no default and
  // lets go of it.
  const [teaching, other] = [slotWithPen(), slotWithPen('')]
  teaching.selection.handleSetTool('')
  other.selection.handleSetTool('')
  expect([teaching.selection.activeId, other.selection.activeId]).toEqual(['pen', ''])
})
