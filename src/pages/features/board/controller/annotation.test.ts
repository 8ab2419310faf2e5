import { expect, test } from 'vitest'
import { TeachingActivityType, type TeachingActivityState } from '@pages/classroom'
import { openTestStore } from '@pages/stores/global/testing/openTestStore'
import { WindowKey } from '@shared/window-keys'
import { LinuxBoardController } from './LinuxBoardController'
import { newBoard } from './newBoard'

const broadcast = { type: TeachingActivityType.teacher_broadcast } as TeachingActivityState

for (const [title, ends, shown] of [
  ['the toolbar comes back once the desktop is pictured, and the teacher can write', false, ['toolbar', 'annotation']],
  ['nothing comes back when the broadcast ends meanwhile', true, []],
] as const) {
  test(title, async () => {
    const { store } = openTestStore({
      teachingActivityStates: [broadcast],
      borderInstances: { blackboard: null, desktop: newBoard('desktop', true) },
      currentBorderInstanceType: 'desktop',
    })
    const happened: string[] = []
    const window = (name: string, isShown: boolean) =>
      ({ isShow: () => isShown, hide() {}, close() {}, show: () => happened.push(name) }) as any
    const windows: Record<string, unknown> = {
      [WindowKey.teachingToolbar]: window('toolbar', true),
      [WindowKey.vxComment]: window('annotation', false),
    }
    const boards = new LinuxBoardController({
      store,
      windows: { get: (key) => windows[key] as any },
      system: {
        async getCurrentDesktopCaptureFilePath() {
          if (ends) {
            store.set({ teachingActivityStates: [] })
            await boards.close('desktop')
          }
          return { filePath: 'screen.png', fileName: 'screen.png', fileSize: 1 }
        },
      },
      logger: { error() {} },
    })
    await boards.show()
    expect(happened).toEqual(shown)
  })
}
