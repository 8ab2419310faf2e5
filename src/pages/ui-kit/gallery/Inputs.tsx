import { TextInput } from '..'
import styles from './Gallery.module.css'
import { Section } from './Section'

export function Inputs() {
  return (
    <Section title="输入">
      <div className={styles.inputs}>
        <TextInput placeholder="请输入内容" />
        <TextInput initialValue="教室-01" allowClear autoFocus />
        <TextInput initialValue="192.168.1.256" allowError errorText="无效IP" />
        <TextInput placeholder="搜索我的文件" type="search" />
        <TextInput initialValue="第一组" showCount maxLength={10} />
        <TextInput initialValue="不可修改" disabled />
        <TextInput initialValue="12345678" type="password" />
      </div>
    </Section>
  )
}
