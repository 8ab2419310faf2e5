import { expect, test } from 'vitest'
import type { ActivitySetting } from '../records/activityRecords'
import { activityCreator } from './activityCreator'
import type { ActivityEditData, EditContainer } from './ActivityEditData'
import { activityItemCreator } from './activityItemCreator'

const setting: ActivitySetting = { id: 'skin', key: 'Judge', name: '赛跑' }
const configOf = (config: ActivityEditData) => activityCreator({ activitySetting: setting, config }).config

test('the entries of the editor have the ids of the configuration', () => {
  const containers: EditContainer[] = [
    { text: '鸟', materials: [{ id: 'm1', text: '麻雀' }, { text: '燕子' }] },
    { text: '鱼' },
  ]
  expect(configOf({ key: 'SuperClassify', containers })).toMatchObject({
    classifies: containers.map(({ id, text, materials = [] }) => ({
      id,
      name: text,
      items: materials.map((item) => ({ id: item.id, name: item.text })),
    })),
  })
  const [{ id, materials = [] }] = containers
  expect([id, materials[0].id, materials[1].id]).toEqual([expect.any(String), 'm1', expect.any(String)])
})

test('a text with gaps', () => {
  const materials = [{ text: '床前' }, { id: 'm1', text: '明月', type: 'FillingItem' }]
  expect(
    configOf({ key: 'GapFilling', containers: [{ id: 'c1', materials }], invalidItems: [{ id: 'm2', text: '太阳' }] }),
  ).toMatchObject({
    stem: { id: 'c1', paragraphs: [{ contents: [{ text: '床前' }, { items: [{ id: 'm1', name: '明月' }] }] }] },
    invalidItems: [{ id: 'm2', name: '太阳' }],
  })
})

test('pairs, and texts that match nothing', () => {
  const containers = [{ id: 'c1', text: '中国', materials: [{ id: 'm1', text: '北京' }] }, { id: 'c2' }]
  const data: ActivityEditData = { key: 'TextMatch', containers, invalidItems: [{ id: 'm2', text: '纽约' }] }
  expect(configOf(data)).toMatchObject({
    matchItems: [
      { id: 'c1', text: '中国', matchId: 'm1', matchText: '北京', isInvalid: false },
      { id: 'c2', matchId: undefined, matchText: '' },
      { id: 'm2', matchId: 'm2', matchText: '纽约', isInvalid: true },
    ],
  })
})

test('formulas among statements are numbered by their kind', () => {
  const materials = [
    { text: '1 + 1 = 2', type: true },
    { mathFormula: '<math>1</math>', type: false },
    { chemicalFormula: '<math>2</math>' },
    { mathFormula: '<math>3</math>' },
  ]
  expect(configOf({ key: 'Judge', containers: [{ materials }] })).toMatchObject({
    interval: 7000,
    theme: '赛跑\r\n看谁能第一个到达终点',
    judgeItems: [
      { text: '1 + 1 = 2', answer: true },
      { text: '公式1', answer: false, contents: [{ _type: 'MathFormula', mathML: '<math>1</math>' }] },
      { text: '化学方程式1', contents: [{ _type: 'ChemicalFormula' }] },
      { text: '公式2' },
    ],
  })
})

for (const [difficulty, name] of [
  [undefined, 'Low'],
  [2, 'High'],
  [3, undefined],
])
  test(`a group competition of difficulty ${difficulty}`, () => {
    const config = configOf({ key: 'GroupCompetition', config: { difficulty: difficulty as number } })
    expect(config).toMatchObject({ difficulty: name, items: [] })
  })

test('an activity of a kind that is only known by name has no configuration', () => {
  const { config, ...activity } = activityCreator({ activitySetting: setting, config: { key: 'Sorting' } })
  expect(config).toBeUndefined()
  expect(activity).toMatchObject({ _type: 'Activity', id: 'skin', key: 'Judge', isPlayAudio: true })
})

test('a new item has a size and an id', () => {
  const item = activityItemCreator({ id: undefined, x: 0, height: 0, resourceId: 'Container' })
  expect(item).toMatchObject({ _type: 'ActivityItem', x: 0, width: 267, height: 67, resourceId: 'Container' })
  expect(item.id).toBeTruthy()
})
