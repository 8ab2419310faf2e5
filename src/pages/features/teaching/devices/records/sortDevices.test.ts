import { expect, test } from 'vitest'
import { AppUserMode, BindStatus, type DeviceItem, DeviceSortKey } from '@pages/classroom'
import { sortTiles } from './sortDevices'

const temporary = { bindStatus: BindStatus.bind, bindUserUid: '' }
const tile = (uid: string, item: object) => ({ type: 'normal', uid, item }) as DeviceItem

for (const [name, key, tiles, order] of [
  [
    'numbered seats come first, then other codes, devices without one, and temporary devices',
    DeviceSortKey.seat,
    [
      tile('temporary', { deviceCode: '1', ...temporary }),
      tile('12', { deviceCode: '12' }),
      tile('none', { deviceCode: '' }),
      tile('B1', { deviceCode: 'B1' }),
      tile('3', { deviceCode: '3' }),
      tile('A2', { deviceCode: 'A2' }),
    ],
    ['3', '12', 'A2', 'B1', 'none', 'temporary'],
  ],
  [
    'addresses are ordered by their last part',
    DeviceSortKey.ip,
    [tile('.12', { ip: '10.0.0.12' }), tile('unknown', { ip: '获取IP失败' }), tile('.7', { ip: '10.0.1.7' })],
    ['.7', '.12', 'unknown'],
  ],
] as const) {
  test(name, () => {
    expect(sortTiles([...tiles], key, AppUserMode.login).map(({ uid }) => uid)).toEqual(order)
  })
}
