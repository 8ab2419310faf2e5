import { expect, test, vi } from 'vitest'
import { Checkbox } from './checkbox/Checkbox'
import { Progress } from './progress/Progress'
import { Radio } from './radio/Radio'
import { RadioGroup } from './radio/RadioGroup'
import { Space } from './space/Space'
import { EllipsisText } from './text/EllipsisText'
import { click, draw } from './testing/draw'

test('a checkbox reports its new state and keeps the click to itself, also while disabled', () => {
  const [onChange, onRowClick] = [vi.fn(), vi.fn()]
  const row = (disabled: boolean) => (
    <div onClick={onRowClick}>
      <Checkbox {...{ disabled, onChange }}>全选</Checkbox>
    </div>
  )
  const { redraw } = draw(row(false))
  click('全选')
  click('全选')
  redraw(row(true))
  click('全选')
  expect(onChange.mock.calls).toEqual([[true], [false]])
  expect(onRowClick).not.toHaveBeenCalled()
})

test('a radio group reports only another choice', () => {
  const onChange = vi.fn()
  draw(
    <RadioGroup value="low" onChange={onChange}>
      <Radio value="low">低</Radio>
      <Radio value="standard">标准</Radio>
    </RadioGroup>,
  )
  click('低')
  click('标准')
  expect(onChange.mock.calls).toEqual([['standard']])
})

test('a split stands only between items that are there', () => {
  const { host } = draw(
    <Space split="|">
      <>
        <b>甲</b>
        {null}
      </>
      {[false, <b key="b">乙</b>]}
      {undefined}
    </Space>,
  )
  expect(host.textContent).toBe('甲|乙')
})

for (const [percent, width] of [
  [undefined, '0%'],
  [-5, '0%'],
  [40, '40%'],
  [150, '100%'],
] as const) {
  test(`progress of ${percent} fills ${width} of the line`, () => {
    const { host } = draw(<Progress percent={percent} />)
    expect(host.querySelector<HTMLElement>('[role=progressbar] > div')!.style.width).toBe(width)
  })
}

for (const [title, expected] of [
  ['', '课件'],
  ['全名', '全名'],
  [null, null],
] as const) {
  test(`a cut text with the title ${JSON.stringify(title)} shows ${expected} on hover`, () => {
    const { host } = draw(<EllipsisText text="课件" ellipsis title={title} />)
    expect(host.firstElementChild!.getAttribute('title')).toBe(expected)
  })
}
