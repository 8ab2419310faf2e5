import { Button, Collapse, Select } from 'antd'
import { isEqual } from 'lodash-es'
import { useState } from 'react'
import type { ActivityModel } from '../../elements/activity/ActivityModel'
import type { ChoiceActivityConfig, JudgeConfig } from '../../elements/activity/records/activityRecords'
import { recordStep } from '../../editing/history/recordStep'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { PropertyPanelTarget, type PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { AnimationOrder } from '../animation/AnimationOrder'
import { choosePicture } from '../choosePicture'
import { host } from '../host'
import { ActivityDialog } from '../toolbar/activities/ActivityDialog'
import { activityForms, type ActivityContent } from '../toolbar/activities/activityForms'
import { correctQuestions } from '../toolbar/activities/correctQuestions'
import { readQuestions } from '../toolbar/activities/readQuestions'
import { useRedrawOn } from '../useRedrawOn'
import { SolidColorPicker } from './SolidColorPicker'
import { TransitionSettings } from './TransitionSettings'

const sizes: Record<string, Size> = {
  '16:9': { width: 1280, height: 720 },
  '4:3': { width: 960, height: 720 },
}

/** The slide, while nothing on it is selected. */
export function SlidePanel() {
  const stage = useService(IStageService)
  useRedrawOn((redraw) => stage.onSlideSwitch(redraw), useService(IHistoryService).onSlideActionChange)
  const slideId = stage.getCurrSlideId()
  return (
    <>
      <SlideBackground slideId={slideId} />
      <SlideSize />
      <ActivityTime slideId={slideId} />
      <ActivityQuestions key={slideId} slideId={slideId} />
      <Collapse
        ghost
        size="small"
        className="workbench-sections"
        items={[
          { key: 'transition', label: '切换', children: <TransitionSettings key={slideId} slideId={slideId} /> },
          { key: 'animations', label: '动画顺序', children: <AnimationOrder /> },
        ]}
      />
    </>
  )
}

function SlideBackground({ slideId }: { slideId: string }) {
  const { color = '#FFFFFF', source } = useService(ISlideService).getEditableProperty(['background']).background ?? {}
  const { slide, stage } = host().editor
  const paint = (value: { backgroundColor?: string; backgroundImage?: string }) =>
    void slide.setEditableProperty([{ slideId, properties: [{ property: 'background', value }] }])
  const paintPicture = async () => paint({ backgroundImage: (await choosePicture()).source })
  return (
    <>
      <div className="workbench-field">
        背景颜色
        <SolidColorPicker value={source ? undefined : color} onPick={(backgroundColor) => paint({ backgroundColor })} />
      </div>
      <div className="workbench-field">
        背景图片
        <span className="workbench-row">
          {source && <Button onClick={() => paint({ backgroundColor: '#FFFFFF' })}>移除</Button>}
          <Button onClick={() => void paintPicture()}>{source ? '更换' : '选择图片'}</Button>
        </span>
      </div>
      <Button block onClick={() => void stage.applyTheme({ themeColor: color, themeImage: source })}>
        背景应用到全部页面
      </Button>
    </>
  )
}

function SlideSize() {
  const stage = useService(IStageService)
  const { width, height } = stage.getSlideSize()
  const current = Object.keys(sizes).find((name) => sizes[name].width * height === sizes[name].height * width)
  return (
    <div role="group" aria-label="页面大小" className="workbench-field workbench-field-first">
      页面大小
      <Select
        className="workbench-list"
        value={current ?? `${width} × ${height}`}
        options={Object.keys(sizes).map((name) => ({ value: name, label: name }))}
        onChange={(name) => recordStep(() => stage.setSlideSize(sizes[name]))}
      />
    </div>
  )
}

const useActivity = (slideId: string) =>
  useService(ISlideService).getExtensionsByType('Activity', slideId)[0] as unknown as ActivityModel | undefined

/** Of contests, which show their questions only while they are played. */
function ActivityQuestions({ slideId }: { slideId: string }) {
  const [isOpen, setOpen] = useState(false)
  const activity = useActivity(slideId)
  const config = activity?.data.getIn('config')
  const form = activityForms.find(({ key }) => key === activity?.data.get('key'))
  const content = readQuestions(config)
  if (!activity || !form || !content) return null
  const save = ({ rows }: ActivityContent) => {
    const corrected = correctQuestions(config as JudgeConfig | ChoiceActivityConfig, rows)
    if (!isEqual(corrected, config)) recordStep(() => activity.data.set('config', corrected as never))
  }
  return (
    <>
      <Button block onClick={() => setOpen(true)}>
        修改题目
      </Button>
      {isOpen && <ActivityDialog edited={{ form, content, save }} close={() => setOpen(false)} />}
    </>
  )
}

/** Of the kinds that give each question the same time. */
function ActivityTime({ slideId }: { slideId: string }) {
  const activity = useActivity(slideId)
  const options = activity?.ctrlElement.getEditableProperty().intervalOption
  if (!activity || !options) return null
  const config = activity.data.getIn('config') as { interval: number }
  const change = (interval: number) => {
    recordStep(() => activity.data.set('config', { ...config, interval } as never))
    activity.ctrlElement.updateConfig({ interval })
  }
  return (
    <div role="group" aria-label="每题时间" className="workbench-field">
      每题时间
      <Select
        className="workbench-list"
        value={config.interval}
        options={options.map((seconds) => ({ value: Number(seconds) * 1000, label: `${seconds} 秒` }))}
        onChange={change}
      />
    </div>
  )
}

export const slidePanel: PropertyPanelEntry = {
  key: 'slide',
  name: '页面',
  category: PropertyPanelTarget.Slide,
  component: SlidePanel,
}
