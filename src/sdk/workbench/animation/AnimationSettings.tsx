import { Button, Select } from 'antd'
import { useEffect } from 'react'
import { animationAudioList } from '../../animation/records/animationAudioList'
import type { Animation } from '../../animation/records/AnimationSaveInfoParser'
import { sdkIcons } from '../../icons/sdkIcons'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { useService } from '../../kernel/di/useService'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { host } from '../host'
import { choices, list, number, percent, type Control, type Properties } from '../panels/formatControls'
import { changeAnimation, drawPath, needsPath, TICKS } from './editAnimations'

const { common: arrows, order: icons } = sdkIcons.animation

const directionNames: Record<keyof typeof arrows, string> = {
  LeftToRight: '从左到右',
  RightToLeft: '从右到左',
  TopToBottom: '从上到下',
  BottomToTop: '从下到上',
  LeftTopToRightBottom: '从左上到右下',
  RightTopToLeftBottom: '从右上到左下',
  LeftBottomToRightTop: '从左下到右上',
  RightBottomToLeftTop: '从右下到左上',
}

const hops = ['JumpIn', 'JumpOut']

const orientations = (names: (keyof typeof arrows)[]) =>
  choices(
    names.map((orientation) => {
      const Arrow = arrows[orientation]
      return { name: directionNames[orientation], picture: <Arrow />, format: { orientation } }
    }),
  )
const allOrientations = orientations(Object.keys(directionNames) as (keyof typeof arrows)[])
const sideways = orientations(['LeftToRight', 'RightToLeft'])

/** By the names that the catalogue has for what an effect can be told. */
const effectControls: Record<string, (type: string) => Record<string, Control>> = {
  orientation: (type) => ({ 方向: hops.includes(type) ? sideways : allOrientations }),
  direction: () => ({
    方向: list('direction', [
      { value: 'Horizontal', label: '水平' },
      { value: 'Vertical', label: '垂直' },
    ]),
  }),
  magnitude: () => ({
    强度: list('magnitude', [
      { value: 'Weak', label: '轻微' },
      { value: 'Medium', label: '中等' },
      { value: 'Strong', label: '强烈' },
    ]),
  }),
  end: (type): Record<string, Control> =>
    type === 'Transparency'
      ? { 不透明度: number('end', percent) }
      : { 角度: number('end', { min: -3600, max: 3600, suffix: '°' }) },
  endSize: () => ({ 大小: number('endSize', { min: 1, max: 1000, scale: 100, suffix: '%' }) }),
  duration: () => ({ 时长: number('duration', { min: 0.1, max: 60, scale: 1 / TICKS, precision: 1, suffix: '秒' }) }),
  delay: () => ({ 延迟: number('delay', { min: 0, max: 60, scale: 1 / TICKS, precision: 1, suffix: '秒' }) }),
  repeatBehavior: () => ({ 次数: number('repeatBehavior', { min: 1, max: 100 }) }),
  animationAudio: () => ({
    声音: list(
      'sound',
      animationAudioList.map(({ name }) => ({ value: name, label: name })),
    ),
  }),
}

/** What this effect can be told, in the order of the controls. */
function controlsOf(type: string): [caption: string, control: Control][] {
  const entries = Object.values(host().animation.getElementAnimationList()).flat()
  const properties = entries.find(({ key }) => key === type)?.editableProperties.map(String) ?? []
  return Object.keys(effectControls)
    .filter((property) => properties.includes(property))
    .flatMap((property) => Object.entries(effectControls[property](type)))
}

interface AnimationSettingsProps {
  elementIds: string[]
  animation: Animation
}

/** When and how one animation plays. */
export function AnimationSettings({ elementIds, animation }: AnimationSettingsProps) {
  const { type, id, category } = animation
  const values: Properties = {
    ...animation,
    endSize: animation.endSize?.width,
    sound: animation.animationAudio?.name || '无',
  }
  const change = ({ sound, ...properties }: Properties) =>
    changeAnimation(elementIds, animation, {
      ...properties,
      ...(sound ? { animationAudio: { name: sound as string } } : {}),
    })
  const formats = { ids: elementIds, types: [], values, change, apply: () => {} }
  return (
    <>
      <div role="group" aria-label="开始" className="workbench-field">
        开始
        <StartList animation={animation} change={change} />
      </div>
      {controlsOf(type).map(([caption, control]) => (
        <div key={caption} role="group" aria-label={caption} className="workbench-field">
          {caption}
          {control(formats)}
        </div>
      ))}
      <div className="workbench-field">
        <Button icon={<icons.play />} onClick={() => host().animation.previewElementAnimation(id)}>
          预览
        </Button>
        {needsPath(type) && <Button onClick={() => drawPath(elementIds, category!, type)}>重画路径</Button>}
      </div>
    </>
  )
}

function showLabels(isShown: boolean) {
  host().animation.switchAnimationAlias(isShown)
  if (!isShown) host().animation.setHoverElement()
}

/** Elements are named as their labels on the slide are, which show while the list is open. */
function StartList({ animation, change }: { animation: Animation; change(properties: Properties): void }) {
  const names = useService(IAnimationService).animation
  const { elementService, slideService } = serviceAccessor
  const elements = elementService.getElementsByIds(slideService.getElementIds())
  // A press on the slide may take the open list away.
  useEffect(() => () => showLabels(false), [])
  const start = animation.triggerSource ? `on:${animation.triggerSource}` : animation.trigger
  return (
    <Select
      className="workbench-list"
      value={start}
      onOpenChange={showLabels}
      options={[
        { value: 'Click', label: '单击时' },
        { value: 'Before', label: '与上一个同时' },
        { value: 'After', label: '在上一个之后' },
        {
          label: '单击某个元素时',
          options: elements.map(({ id, data }) => ({
            value: `on:${data.get('id')}`,
            label: <div onMouseEnter={() => host().animation.setHoverElement(id)}>{names.getElementAlias(id)}</div>,
          })),
        },
      ]}
      onChange={(chosen: string) =>
        change(
          chosen.startsWith('on:')
            ? { trigger: 'Click', triggerSource: chosen.slice(3) }
            : { trigger: chosen, triggerSource: '' },
        )
      }
    />
  )
}
