import { expect, test, vi } from 'vitest'
import { click, draw } from '../testing/draw'
import { DropdownSelect, type DropdownSelectProps } from './DropdownSelect'

function drawChoices(props: Partial<DropdownSelectProps<string>>) {
  const onSelectChange = vi.fn()
  draw(
    <DropdownSelect
      open
      data={['一班', '二班', '三班']}
      getkey={(name) => name}
      onItemRender={(name) => name}
      {...props}
      onSelectChange={onSelectChange}
    >
      <button type="button">选择</button>
    </DropdownSelect>,
  )
  return onSelectChange
}

test('the owner of a selection gets what it should become', () => {
  const single = drawChoices({ selected: ['一班'], rootClassName: 'single' })
  click('一班')
  expect(single).toHaveBeenLastCalledWith(['一班'])
})

test('several choices: a selected one goes, another comes last', () => {
  const onSelectChange = drawChoices({ selected: ['二班', '一班'], multiple: true })
  click('二班')
  expect(onSelectChange).toHaveBeenLastCalledWith(['一班'])
  click('三班')
  expect(onSelectChange).toHaveBeenLastCalledWith(['二班', '一班', '三班'])
})

test('a selection of its own is reported in the order of the data', () => {
  const onSelectChange = drawChoices({ multiple: true })
  expect(onSelectChange).not.toHaveBeenCalled()
  click('三班')
  click('一班')
  expect(onSelectChange.mock.calls).toEqual([[['三班']], [['一班', '三班']]])
})
