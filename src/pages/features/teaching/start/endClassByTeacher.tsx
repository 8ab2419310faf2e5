import { Checkbox } from '@pages/ui-kit'
import { ask, type TeachingTools } from './teachingTools'

/** Ends the running class when the teacher confirms it, and leaves the app if that is wanted too. */
export async function endClassByTeacher(tools: TeachingTools): Promise<void> {
  const { store, session, system, showMessage } = tools
  let quitsApp = false
  const isConfirmed = await ask(tools, {
    title: '确认结束课程？',
    content: <Checkbox onChange={(isTicked) => (quitsApp = isTicked)}>同时退出教师端</Checkbox>,
    okText: '确认结束',
    cancelText: '取 消',
  })
  if (!isConfirmed) return

  const isNoLoginMode = store.get().isNoLoginMode()
  const ended = { msg: '课程已结束', type: 'success' } as const
  try {
    const farewell = session.endTeaching()
    if (!store.get().isTeaching()) showMessage(ended)
    await farewell
  } catch {
    return showMessage({ msg: '课程结束失败', type: 'error' })
  }
  if (quitsApp) {
    if (isNoLoginMode) session.noLoginMode.clearAppMode()
    await system.quitApp()
  } else if (isNoLoginMode) await session.noLoginMode.exitNoLoginMode(false, ended)
}
