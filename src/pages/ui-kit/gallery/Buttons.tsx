import { Button, Space, ToolIcon, type ButtonProps } from '..'
import styles from './Gallery.module.css'
import { Section } from './Section'

const refresh = <ToolIcon name="arrow-clockwise" />
const looks: [ButtonProps['type'], string, ButtonProps['icon']?][] = [
  ['primary', '确 定'],
  ['default', '取 消'],
  ['text', '刷新', refresh],
  ['link', '查看'],
]

export function Buttons() {
  return (
    <Section title="按钮">
      <div className={styles.buttons}>
        {looks.map(([type, label, icon]) => (
          <div key={type} data-look={type}>
            <span>{type}</span>
            <Button type={type} icon={icon}>
              {label}
            </Button>
            <Button type={type} icon={icon} disabled>
              {label}
            </Button>
            <Button type={type} icon={icon} size="small">
              {label}
            </Button>
            <Button type={type} icon={icon} size="large">
              {label}
            </Button>
          </div>
        ))}
      </div>
      <Space>
        <Button size="small" type="primary">
          去登录
        </Button>
        <Button type="primary">重新加载</Button>
        <Button size="large" type="primary">
          进入授课
        </Button>
        <Button icon={<ToolIcon name="broadcast" />}>教师广播</Button>
        <Button icon={<ToolIcon name="broadcast" active />} type="primary">
          结束广播
        </Button>
        <Button circle icon={<ToolIcon name="plus" />} title="新建" />
      </Space>
    </Section>
  )
}
