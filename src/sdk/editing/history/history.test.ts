/*
 * Runs the history service against real element data: a test changes values inside a bracket,
 * undoes or redoes, then reads the values and stack lengths back. Most brackets come from
 * `recordStep`, which takes the service from `orvuDepsContainer`; the tests therefore need that
 * container to hold the same service as the kernel they built. Where a series name matters, the
 * bracket is opened and closed by hand. Adding an element leaves no undo step behind, so the
 * expected lengths count only the changes made afterwards.
 */
import { expect, test } from 'vitest'
import { IDataAction } from '../../kernel/ids/IDataAction'
import { IEventService } from '../../kernel/ids/IEventService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testKernel } from '../../testing/testKernel'
import { recordStep } from './recordStep'

/**
 * These tests give the stage this one method; history code that asks the stage for more needs it
 * added here.
 */
const stage = [IStageService, { isStageElement: () => false }] as const

function historyKernel(slides = 1) {
  const kernel = testKernel({ slides, doubles: [stage] })
  return { ...kernel, history: kernel.get(IHistoryService), dataAction: kernel.get(IDataAction) }
}

test('what happens in one bracket is undone at once, last change first', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0, y: 0 })
  const steps: string[][] = []
  // Keeps the model id of each patch in the undone step. Two sets of the same key stay two
  // patches, hence `element-1` twice below.
  history.onAfterUndo(({ atomPatches }) => steps.push(atomPatches.map(({ id }) => id)))
  recordStep(() => {
    data.set('x', 1)
    data.set('x', 2)
  })
  expect(history.getUndoStackLength()).toBe(1)
  history.undo()
  // The inverse patches must run backwards: 2 goes to 1, then 1 to 0. Run in recorded order they
  // would leave x at 1.
  expect(data.get('x')).toBe(0)
  expect(steps).toEqual([['element-1', 'element-1']])
  history.redo()
  expect(data.get('x')).toBe(2)
})

test('steps of one series are undone and redone together', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0 })
  // A step without a series stands alone, and neighbours with the same name form a group. From 4
  // the undos therefore give 3, then 1 (steps 3 and 2 together), then 0.
  for (const [x, series] of [[1], [2, 'word'], [3, 'word'], [4, 'next word']] as [number, string?][]) {
    history.startRecord(series)
    data.set('x', x)
    history.endRecord()
  }
  const undone = [1, 2, 3].map(() => (history.undo(), data.get('x')))
  const redone = [1, 2, 3].map(() => (history.redo(), data.get('x')))
  expect([undone, redone]).toEqual([
    [3, 1, 0],
    [1, 3, 4],
  ])
})

test('a step that fails half-way ends, and takes in nothing of the next gesture', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0 })
  expect(() =>
    recordStep(() => {
      data.set('x', 1)
      throw new Error('half-way')
    }),
  ).toThrow('half-way')
  // The bracket is closed although the action threw, but nothing is rolled back: x stays 1. That
  // is why undoing the next step ends at 1 and not at 0.
  expect(history.getIsRecording()).toBe(false)
  recordStep(() => data.set('x', 2))
  history.undo()
  expect(data.get('x')).toBe(1)
})

test('a step inside a step belongs to it, and the rest of the outer one is still recorded', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0, y: 0 })
  recordStep(() => {
    // The inner call finds a recording under way and just runs its action. If it closed the
    // bracket, y would fall outside the step and undo wouldn't restore it.
    recordStep(() => data.set('x', 1))
    history.doWithRecordAction(() => data.set('x', 2))
    data.set('y', 3)
  })
  expect(history.getUndoStackLength()).toBe(1)
  history.undo()
  expect(data.getSome(['x', 'y'])).toEqual({ x: 0, y: 0 })
})

test('a bracket without a change keeps what can be redone, one with a change drops it', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0 })
  recordStep(() => data.set('x', 1))
  history.undo()
  recordStep(() => {})
  expect(history.getRedoStackLength()).toBe(1)
  // x does change to 5 here, but without a recorded patch the bracket counts as empty, so the redo
  // stack survives.
  recordStep(() => history.doWithNotRecordAction(() => data.set('x', 5)))
  expect(history.getRedoStackLength()).toBe(1)
  recordStep(() => data.set('x', 6))
  expect([history.getUndoStackLength(), history.getRedoStackLength()]).toEqual([1, 0])
})

test('each slide knows the step that made its content, also after undo and redo', () => {
  const { history, addElement, slideIds } = historyKernel(2)
  const [onFirst, onSecond] = slideIds.map((slideId) => addElement({ x: 0 }, slideId))
  recordStep(() => onFirst.data.set('x', 1))
  const before = history.getActionInfo(slideIds)
  recordStep(() => {
    onFirst.data.set('x', 2)
    onSecond.data.set('x', 2)
  })
  const both = history.getActionInfo()
  // `toBe` asks for the very same value: one step that touches two slides gives both the same
  // action info.
  expect(both['slide-1']).toBe(both['slide-2'])
  let undoneOn: string[] = []
  history.onAfterUndo(({ slideIds: touched }) => (undoneOn = touched))
  history.undo()
  expect(undoneOn).toEqual(slideIds)
  // `toEqual` treats an undefined key like a missing one, so slide-2 may be absent or undefined
  // once its only step is undone.
  expect(history.getActionInfo()).toEqual({ ...before, 'slide-2': undefined })
  history.redo()
  expect(history.getActionInfo()).toEqual(both)
  history.clear()
  expect(history.getActionInfo()).toEqual({})
})

test('steps of another stack stay there', () => {
  const { history, addElement } = historyKernel()
  const { data } = addElement({ x: 0 })
  recordStep(() => data.set('x', 1))
  // The new stack is also the current one from here on: the next step lands there and the length
  // is 1, not 2.
  history.createStack(true)
  recordStep(() => data.set('x', 2))
  expect(history.getUndoStackLength()).toBe(1)
  history.undo()
  // This stack is empty by now, so the call does nothing. Reaching into the default stack would
  // turn x into 0.
  history.undo()
  expect(data.get('x')).toBe(1)
  history.switchStack('default')
  history.undo()
  expect(data.get('x')).toBe(0)
})

test('a step may name a model that is gone; hosts hear of an undo unless it is a silent one', () => {
  const { history, addElement, get, dataAction } = historyKernel()
  const { data } = addElement({ x: 0 })
  let revoked = 0
  get(IEventService).on('stage.revoke', () => revoked++)
  recordStep(() => {
    data.set('x', 1)
    // Puts a patch for an id without a model into the same step. Undo has to pass over it and
    // still bring x back to 0.
    dataAction.recordAction(
      { id: 'gone', key: '', patches: [{ op: 'replace', path: ['x'], value: 1 }], inversePatches: [] },
      () => ({}),
    )
  })
  history.undo()
  expect([data.get('x'), revoked]).toEqual([0, 1])
  history.redo()
  history.undo(false)
  expect(revoked).toBe(1)
  // The silent undo has emptied the stack, and an undo with nothing to take back isn't announced
  // either.
  history.undo()
  expect(revoked).toBe(1)
})
