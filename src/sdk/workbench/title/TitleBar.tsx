import { App, Button, Input } from 'antd'
import { useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { ICoursewareService } from '../../kernel/ids/ICoursewareService'
import type { RunningPlay } from '../../startup/initOrvuPlay'
import { leftOutBy, saveProblem } from '../../courseware/saveProblem'
import { finishTyping } from '../finishTyping'
import { useShown } from '../useRedrawOn'
import { useSaving, type SaveState } from './useSaving'

/** A service may take minutes, or never answer. Who wants to play is asked then. */
const PATIENCE_MS = 15_000

function describe(state: SaveState, isChanged: boolean): string {
  if (state === 'saving') return '正在保存…'
  if (state !== 'idle' && !state.isSuccess) return `保存失败：${saveProblem(state)}。稍后自动再试`
  // Whoever writes on would never read it otherwise.
  if (isChanged && state !== 'idle' && state.isConflict) return '有未保存的修改；上次保存替换了别处刚保存的版本'
  if (isChanged) return '有未保存的修改'
  if (state === 'idle') return ''
  const leftOut = leftOutBy(state)
  if (leftOut) return `已保存；${leftOut}`
  if (state.isConflict) return '已保存，替换了别处刚保存的版本'
  if (state.isRemoteChanged) return '已更新为别处保存的版本'
  return state.isLocalChanged ? '已保存' : '没有需要保存的修改'
}

/** Opens the same courseware, at the same slide, to be edited or played. */
const addressOf = (mode: 'edit' | 'play', slideIndex: number) => {
  const query = new URLSearchParams(location.search)
  query.set('mode', mode)
  query.set('page', String(slideIndex + 1))
  return `?${query}`
}

export function TitleBar({ play: { history, stage } }: { play: RunningPlay }) {
  const courseware = useService(ICoursewareService)
  const { modal } = App.useApp()
  const { state, save, leaveFor } = useSaving()
  const [isChanged, isPushing] = useShown(
    () => [courseware.isNeedToPush(), courseware.isPushing()],
    history.onSlideActionChange,
    courseware.onSyncingTruly,
    courseware.onSyncEnd,
    courseware.onLocalChanged,
  )

  /** The player shows what the service has, so everything is saved first. */
  const startPlaying = async (): Promise<void> => {
    finishTyping()
    const open = () => leaveFor(addressOf('play', stage.getCurrSlideIndex()))
    const ask = (title: string, content: string) =>
      void modal.confirm({
        title,
        content,
        okText: '仍然播放',
        okButtonProps: { danger: true },
        // The next key of whoever is still typing presses it.
        focusable: { autoFocusButton: 'cancel' },
        onOk: open,
      })
    const askUnsaved = async (problem: string) => {
      // Whoever waited may have gone on typing.
      finishTyping()
      const fate = (await courseware.isKept()) ? '修改留在这台电脑上，回到编辑后可以再保存' : '没有保存的修改会丢失'
      ask('修改还没有保存', `${problem}。现在播放的是上次保存的版本，${fate}。`)
    }
    // What a save has begun to send is no longer there to be sent, and would be lost with the page.
    if (!courseware.isNeedToPush() && !courseware.isPushing()) return open()
    const patience = new Promise<void>((resolve) => setTimeout(resolve, PATIENCE_MS))
    const result = await Promise.race([save(), patience])
    if (!result) return askUnsaved('保存还没有完成')
    const leftOut = result.isSuccess && leftOutBy(result)
    if (leftOut) return ask('有内容没有保存', `${leftOut}。现在播放会丢失这些内容。`)
    // Something may have been written while it ran. And when all is saved, a failure was only one to ask for news.
    if (result.isSuccess || !courseware.isNeedToPush()) return startPlaying()
    askUnsaved(saveProblem(result))
  }
  const [isWaiting, setIsWaiting] = useState(false)
  const play = async () => {
    setIsWaiting(true)
    await startPlaying()
    setIsWaiting(false)
  }
  return (
    <header className="workbench-title">
      <CoursewareName />
      <span role="status">{describe(isPushing ? 'saving' : state, isChanged)}</span>
      <Button disabled={isWaiting} onClick={() => void play()}>
        播放
      </Button>
      <Button type="primary" disabled={state === 'saving'} onClick={() => void save()}>
        保存
      </Button>
    </header>
  )
}

/** Playing never changes the courseware, so there is nothing to save. */
export function PlayTitleBar({ play: { stage } }: { play: RunningPlay }) {
  const { name } = useService(ICoursewareService).getCoursewareDetail()
  return (
    <header className="workbench-title">
      <h1>{name}</h1>
      <span>播放时的改动不会保存</span>
      <Button onClick={() => location.assign(addressOf('edit', stage.getCurrSlideIndex()))}>返回编辑</Button>
    </header>
  )
}

/** An emptied name comes back. */
function CoursewareName() {
  const courseware = useService(ICoursewareService)
  const { name } = courseware.getCoursewareDetail()
  const [typed, setTyped] = useState<string>()
  const finish = () => {
    if (typed?.trim()) courseware.updateCoursewareName(typed.trim())
    setTyped(undefined)
  }
  return (
    <h1>
      <Input
        variant="borderless"
        aria-label="课件名称"
        maxLength={100}
        value={typed ?? name}
        onChange={({ target }) => setTyped(target.value)}
        onPressEnter={({ currentTarget }) => currentTarget.blur()}
        onBlur={finish}
      />
    </h1>
  )
}
