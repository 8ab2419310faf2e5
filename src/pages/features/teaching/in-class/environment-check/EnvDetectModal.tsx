/*
 * Shows the outcome of the environment check in a dialog. A hook decides between detecting, fine
 * and faulty from a timer and the results in the store; the header and the tabs only draw what it
 * returns. Unless the result is wanted at once, the dialog waits for a result newer than its own
 * opening.
 */
import { uniqBy } from 'lodash-es'
import { type ReactNode, useEffect, useMemo, useState } from 'react'
import { TeachingNoticeType } from '@pages/classroom'
import { Button, EllipsisText, joinClasses, Modal, Tab, ToolIcon, Tooltip } from '@pages/ui-kit'
import styles from './EnvDetectModal.module.css'
import { type DetectResult, envDetectStore } from './envDetectStore'

/**
 * The shortest time the detecting state is shown, even when a result comes sooner.
 */
const detectMs = 2000

/**
 * The values are also class names in the style sheet, looked up with `styles[state]`.
 */
enum DetectState {
  DETECTING = 'DETECTING',
  NEGATIVE = 'NEGATIVE',
  POSITIVE = 'POSITIVE',
}

export function EnvDetectModal({ close, immediateShow }: { close: () => void; immediateShow: boolean }) {
  const { state, result } = useDetectResult(immediateShow)
  // The notice type is the key of a tab, so the dialog opens on the kind of problem it was called
  // for.
  const { envDetectNoticeType } = envDetectStore.get().envDetectModalState
  return (
    <Modal open title="设备环境检测" width={480} closable={false}>
      <DetectHeader state={state} abnormalCount={countAbnormalDevices(result)} />
      {state === DetectState.NEGATIVE && (
        <Tab defaultActiveKey={String(envDetectNoticeType)} items={buildEnvDetectTabs(result)} />
      )}
      <div className={styles.footer}>
        <Button onClick={close}>{state === DetectState.DETECTING ? '取 消' : '关 闭'}</Button>
      </div>
    </Modal>
  )
}

function useDetectResult(immediateShow: boolean) {
  const [hasWaited, setWaited] = useState(false)
  // Each change of this flag makes the hook read the result again; in between, the list stands
  // still.
  const hasNext = envDetectStore((state) => state.hasGotNextResult)
  useEffect(() => {
    // A result from before the opening must not end the wait, so the flag is cleared on mounting.
    envDetectStore.set({ hasGotNextResult: false })
    const timer = setTimeout(() => setWaited(true), detectMs)
    return () => clearTimeout(timer)
  }, [])
  // What comes later would move the list under the teacher's eyes.
  // eslint-disable-next-line react-hooks/exhaustive-deps
  const result = useMemo(() => envDetectStore.get().detectResult, [hasNext])

  // Both are needed: a result after 500 ms still waits for the 2000, and without a new result the
  // detecting state goes on.
  const isDetecting = !immediateShow && !(hasWaited && hasNext)
  const isFine = result.deviceQuestions.length === 0 && result.delayDevices.length === 0
  const state = isDetecting ? DetectState.DETECTING : isFine ? DetectState.POSITIVE : DetectState.NEGATIVE
  return { state, result }
}

/**
 * A device with several problems counts once. An address that is both in the device list and in
 * the delay list adds 1 here but a row to each tab, so the tab counts may add up to more.
 */
const countAbnormalDevices = ({ deviceQuestions, delayDevices, networkQuestions }: DetectResult) =>
  uniqBy([...deviceQuestions, ...delayDevices, ...networkQuestions], 'ipAddress').length

function DetectHeader({ state, abnormalCount }: { state: DetectState; abnormalCount: number }) {
  const [icon, text] = {
    [DetectState.DETECTING]: ['pulse', '检测中，请稍后'] as const,
    [DetectState.NEGATIVE]: ['warning', `检测到 ${abnormalCount} 台设备异常`] as const,
    [DetectState.POSITIVE]: ['shield-check', '设备检测良好'] as const,
  }[state]
  return (
    <div className={styles.header}>
      <span className={joinClasses(styles.picture, styles[state])}>
        <ToolIcon name={icon} active />
      </span>
      {text}
    </div>
  )
}

function buildEnvDetectTabs(result: DetectResult) {
  const { deviceQuestions, delayDevices, networkQuestions } = result
  // Slow devices and other network problems share one tab, so its count has to cover both lists.
  const networkCount = delayDevices.length + networkQuestions.length
  const tabs = [
    {
      key: String(TeachingNoticeType.offline),
      label: `设备问题(${deviceQuestions.length})`,
      count: deviceQuestions.length,
      children: <ProblemList rows={deviceQuestions} />,
    },
    {
      key: String(TeachingNoticeType.delay),
      label: `网络问题(${networkCount})`,
      count: networkCount,
      children: <NetworkProblemList result={result} />,
    },
  ]
  // A tab without rows is left out. `count` serves only this test and isn't passed on.
  return tabs.filter(({ count }) => count > 0).map(({ key, label, children }) => ({ key, label, children }))
}

/**
 * The index is the key because a device may have several rows, so its address wouldn't be unique.
 * An empty name is replaced just like a missing one.
 */
const ProblemList = ({ rows }: { rows: { name?: string | null; ipAddress: string; message: ReactNode }[] }) => (
  <ul className={styles.list}>
    {rows.map(({ name, ipAddress, message }, index) => (
      <li key={index} className={styles.row}>
        <span>
          {name || '未知用户'}({ipAddress})
        </span>
        <EllipsisText ellipsis className={styles.message} text={String(message)} />
      </li>
    ))}
  </ul>
)

/**
 * Each line serves as its own key in the tooltip, so no two may be alike.
 */
const delayLevels = ['延迟等级定义：', '良好 (=<60ms)', '一般 (>60,=<100ms)', '较差 (>100ms)']

/**
 * Delays become rows with a message, so that both lists fit `ProblemList`. A missing delay reads
 * `-ms`, while a delay of 0 is shown as 0ms.
 */
const NetworkProblemList = ({ result }: { result: DetectResult }) => (
  <>
    <div className={styles.hint}>
      可尝试重连设备网络
      <Tooltip
        placement="bottomRight"
        title={delayLevels.map((line) => (
          <div key={line}>{line}</div>
        ))}
      >
        <ToolIcon name="info" fontSize={16} />
      </Tooltip>
    </div>
    <ProblemList
      rows={[
        ...result.delayDevices.map(({ rtt, ...row }) => ({ ...row, message: `网络延迟 ${rtt ?? '-'}ms` })),
        ...result.networkQuestions,
      ]}
    />
  </>
)
