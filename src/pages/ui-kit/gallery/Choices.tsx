import { useState } from 'react'
import {
  Alert,
  Checkbox,
  CircleProgress,
  EllipsisText,
  Progress,
  Radio,
  RadioGroup,
  Space,
  Spin,
  Tooltip,
  Button,
} from '..'
import styles from './Gallery.module.css'
import { Section } from './Section'

export function Choices() {
  const [quality, setQuality] = useState('low')
  return (
    <Section title="选择、进度、提示">
      <Space size="large">
        <Checkbox>未选</Checkbox>
        <Checkbox checked>已选</Checkbox>
        <Checkbox indeterminate>部分</Checkbox>
        <Checkbox disabled>禁用</Checkbox>
        <Checkbox disabled checked>
          禁用
        </Checkbox>
        <RadioGroup value={quality} onChange={setQuality}>
          <Radio value="low">低</Radio>
          <Radio value="standard">标准</Radio>
        </RadioGroup>
      </Space>
      <div className={styles.row}>
        <Progress percent={62} style={{ width: 200 }} />
        <Progress percent={62} strokeWidth={4} style={{ width: 200 }}>
          62%
        </Progress>
        <CircleProgress percent={70} size={20} />
        <CircleProgress percent={100} size={56} strokeWidth={4} showInfo />
        <Spin />
        <Tooltip title="最小化">
          <Button>提示</Button>
        </Tooltip>
        <EllipsisText text="信息科技课程标准（2022年版）.pdf" ellipsis style={{ width: 140 }} />
      </div>
      <Alert message="检测到 2 台设备已离线" />
      {(['info', 'error', 'success'] as const).map((type) => (
        <Alert key={type} type={type} message="检测到 2 台设备已离线" closeable={false} />
      ))}
    </Section>
  )
}
