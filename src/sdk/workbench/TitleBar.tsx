import { Button } from 'antd'
import { useEffect, useState } from 'react'
import { useService } from '../kernel/di/useService'
import { ICoursewareService, type SyncResult } from '../kernel/ids/ICoursewareService'
import type { RunningPlay } from '../startup/initOrvuPlay'
import { useShown } from './useRedrawOn'

type SaveState = 'idle' | 'saving' | SyncResult

const placesOf = (indexes: number[]) => indexes.map((index) => index + 1).join('、')

function describe(state: SaveState, isChanged: boolean): string {
  if (state === 'saving') return '正在保存…'
  if (isChanged) return '有未保存的修改'
  if (state === 'idle') return ''
  if (!state.isSuccess) return '保存失败'
  const { unsendableFiles, incompleteSlides } = state
  if (incompleteSlides?.length) return `已保存；第 ${placesOf(incompleteSlides)} 页有内容无法写入，保持原样`
  if (unsendableFiles) return `已保存；有 ${unsendableFiles} 个图片或音视频文件无法上传`
  if (state.isConflict) return '已保存，替换了别处刚保存的版本'
  if (state.isRemoteChanged) return '已更新为别处保存的版本'
  return state.isLocalChanged ? '已保存' : '没有需要保存的修改'
}

/** Opens the same courseware to be edited or played. */
const addressOf = (mode: 'edit' | 'play') => {
  const query = new URLSearchParams(location.search)
  query.set('mode', mode)
  return `?${query}`
}

export function TitleBar({ play: { courseware, history } }: { play: RunningPlay }) {
  const [state, setState] = useState<SaveState>('idle')
  const isChanged = useShown(() => courseware.isLocalChanged(), history.onSlideActionChange, courseware.onSyncEnd)
  useEffect(() => {
    const subscription = courseware.onSyncEnd(setState)
    return () => subscription.dispose()
  }, [courseware])

  const save = () => {
    setState('saving')
    courseware.sync({ isForceSync: true })
  }
  return (
    <header className="workbench-title">
      <CoursewareName />
      <span role="status">{describe(state, isChanged)}</span>
      <Button href={addressOf('play')}>播放</Button>
      <Button type="primary" disabled={state === 'saving'} onClick={save}>
        保存
      </Button>
    </header>
  )
}

/** Playing never changes the courseware, so there is nothing to save. */
export function PlayTitleBar() {
  return (
    <header className="workbench-title">
      <CoursewareName />
      <span>播放时的改动不会保存</span>
      <Button href={addressOf('edit')}>返回编辑</Button>
    </header>
  )
}

function CoursewareName() {
  return <h1>{useService(ICoursewareService).getCoursewareDetail().name}</h1>
}
