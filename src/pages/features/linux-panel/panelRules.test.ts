/*
 * Checks the panel's pure rules: grouping, searching and sorting, and the sizes and places of its
 * floating windows. They are plain functions of their arguments, so small literals suffice and
 * nothing is drawn. The helpers fill in what a rule needs, and a test states just the fields it is
 * about.
 */
import type { DesktopWindow, InstalledApplication } from '@shared/channels/linuxPanel'
import { expect, test } from 'vitest'
import { groupMenuItems, menuActionsOf, placeMenu, type ContextMenuState } from './context-menu/contextMenuState'
import { findApplications, sortApplications } from './start-menu/findApplications'
import { groupWindows } from './task-bar/groupWindows'
import { placeDetail } from './window-detail/windowDetailState'

/**
 * The cast allows a window with nothing but the two fields that grouping reads.
 */
const openWindow = (id: string, application: string) => ({ id, application }) as DesktopWindow

/**
 * The spread comes last, so the given fields replace the defaults: one action, no windows and no
 * y.
 */
const menu = (state: Partial<ContextMenuState>): ContextMenuState => ({
  position: { x: 100 },
  actions: menuActionsOf([{ exec: 'edit', actionName: '新建', actionUid: 'new', terminal: false }], {
    iconPath: '',
    desktopFile: 'editor',
  }),
  windowIds: [],
  ...state,
})

test('windows of one application share a place, in the order of the first', () => {
  const groups = groupWindows([openWindow('1', 'editor'), openWindow('2', 'files'), openWindow('3', 'editor')])
  expect(groups.map(({ application, windows }) => [application, windows.map(({ id }) => id).join()])).toEqual([
    ['editor', '1,3'],
    ['files', '2'],
  ])
})

// The closing entry is missing without windows, speaks of one window for one, and of all windows
// from two on.
for (const [windowIds, texts] of [
  [[], ['新建']],
  [['1'], ['新建', '关闭窗口']],
  [
    ['1', '2', '3'],
    ['新建', '关闭所有窗口'],
  ],
] as const) {
  test(`the menu for ${windowIds.length} windows says ${texts.join()}`, () => {
    const items = groupMenuItems(menu({ windowIds: [...windowIds] })).flat()
    expect(items.map(({ actionName }) => actionName)).toEqual(texts)
  })
}

test('a menu stands at its place, or over the task bar, and never beyond the left edge', () => {
  // The x of 2 is raised to the gap of 8, and the y of 0 counts as none, so the place is given
  // from the bottom.
  const over = { width: 180, height: 36 * 3 + 8, position: { left: 8, bottom: 8 } }
  expect(placeMenu(menu({ position: { x: 2, y: 0 } }), 3)).toEqual(over)
  expect(placeMenu(menu({ position: { x: 100, y: 40 } }), 3).position).toEqual({ left: 100, top: 40 })
})

test('pictures of windows stand over the middle of their button', () => {
  const image = { imagePath: '', width: 184, height: 100 }
  const data = ['1', '2'].map((id) => ({ id, title: '', iconPath: '', image }))
  const state = { position: { x: 500 }, appId: 'editor', data, supportPreview: true }
  // Each picture takes 184 + 16 = 200, together 400, so the left edge is 500 - 400 / 2 = 300. The
  // height is 100 + 16 + 36 = 152.
  expect(placeDetail(state, 1920)).toEqual({ width: 400, height: 152, position: { left: 300, bottom: 8 } })
  expect(placeDetail(state, 300).width).toBe(300)
})

test('applications are found by name, pinyin or first letters and sorted by the first letter', () => {
  const applications = [
    { id: '1', name: '微信', pinyin: 'weixin', firstLetters: 'WX' },
    { id: '2', name: 'Files', pinyin: '', firstLetters: '' },
    { id: '3', name: '编辑器', pinyin: 'Bianjiqi', firstLetters: 'BJQ' },
  ] as InstalledApplication[]
  const ids = (found: InstalledApplication[]) => found.map(({ id }) => id).join()
  // The letters compared are b, f and w; that of Files comes from its name.
  expect(ids(sortApplications(applications))).toBe('3,2,1')
  expect([ids(findApplications(applications, 'wx')), ids(findApplications(applications, ''))]).toEqual(['1', '1,2,3'])
})
