import { expect, test, vi } from 'vitest'
import type { DeviceBindInfo, WorkspaceClass } from '@pages/classroom'
import { openTestStore } from '@pages/stores/global/testing/openTestStore'
import { createClassListEdit } from './createClassListEdit'

const classes = (...uids: string[]) => uids.map((classUid) => ({ classUid, className: classUid }) as WorkspaceClass)

function openList(uids: string[], currentMainTabKey = '/file') {
  const { store } = openTestStore({
    workspaceClasses: classes(...uids),
    currentMainTabKey,
    deviceBindInfo: { unitId: 'unit-1' } as DeviceBindInfo,
  })
  const tools = {
    store,
    gateway: { post: vi.fn(async () => null as any), delete: vi.fn(async () => null as any) },
    openWorkspace: vi.fn(),
    ask: vi.fn(async () => true),
    showMessage: vi.fn(),
  }
  return { ...tools, ...createClassListEdit(tools) }
}

for (const [uids, opened] of [
  [['a', 'b', 'c'], 'c'],
  [['a'], undefined],
] as const) {
  test(`of ${uids.length} classes the first is deleted: ${opened ?? 'the page of all classes'} opens`, async () => {
    const { deleteClass, openWorkspace } = openList([...uids])
    await deleteClass('a')
    expect(openWorkspace.mock.calls).toEqual([[opened]])
  })
}

test('a class that could not be deleted stays open', async () => {
  const { deleteClass, gateway, openWorkspace } = openList(['a', 'b'])
  gateway.delete.mockRejectedValue({ code: '500000' })
  await deleteClass('a')
  expect(openWorkspace).not.toHaveBeenCalled()
})

test('a second save waits for nothing and changes nothing; after a failure the next one runs', async () => {
  const { saveClass, gateway, showMessage } = openList(['a'])
  gateway.post.mockRejectedValueOnce({ code: '500000' })
  const close = vi.fn()
  await Promise.all([saveClass('unit-1', classes('a', 'b'), close), saveClass('unit-1', classes('c'), close)])
  expect(showMessage.mock.calls).toEqual([[{ msg: '更新班级失败', type: 'error' }]])
  expect(close).not.toHaveBeenCalled()
  await saveClass('unit-1', classes('b'), close)
  expect(close).toHaveBeenCalledOnce()
  expect(gateway.post.mock.calls.map((call: unknown[]) => call[1])).toEqual([
    { classUids: ['a', 'b'], unitId: 'unit-1' },
    { classUids: ['b'], unitId: 'unit-1' },
  ])
})
