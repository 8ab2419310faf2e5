import { expect, test } from 'vitest'
import type { ViolationRecord } from '@pages/stores/device-control/types'
import { recordViolation } from './recordViolation'

const report = (procName: string) => ({ procName, appName: procName, sign: '.s', teachingDeviceUid: 'dev-01' })
const device = (bindUserName: string, ip: string) => ({ bindUserName, netInfos: [{ ipAddress: ip }] }) as never

type Run = [procName: string, student: string, ip: string, isTemporary?: boolean]

function record(reports: Run[]) {
  return reports
    .reduce<ViolationRecord[]>(
      (records, [procName, student, ip, isTemporary = false]) =>
        recordViolation(records, report(procName), device(student, ip), isTemporary),
      [],
    )
    .map(({ procName, names, ips }) => [procName, names.join(), ips.join()])
}

for (const [name, reports, records] of <[string, Run[], string[][]][]>[
  [
    'an application names everybody once',
    [
      ['chess', '陈一诺', '.11'],
      ['chess', '李沐宸', '.12'],
      ['chess', '陈一诺', '.11'],
    ],
    [['chess', '陈一诺,李沐宸', '.11,.12']],
  ],
  [
    'temporary devices share one name',
    [
      ['chess', '访客甲', '.11', true],
      ['chess', '访客乙', '.12', true],
    ],
    [['chess', '临时设备', '.11,.12']],
  ],
  [
    'another application comes first',
    [
      ['chess', '陈一诺', '.11'],
      ['race', '', '.12'],
    ],
    [
      ['race', '-', '.12'],
      ['chess', '陈一诺', '.11'],
    ],
  ],
]) {
  test(`of forbidden applications, ${name}`, () => expect(record(reports)).toEqual(records))
}
