import { useState } from 'react'
import { Button, Confirm, Modal, showMessage, Space } from '..'
import { Section } from './Section'

export function Dialogs() {
  const [isOpen, setOpen] = useState(false)
  return (
    <Section title="对话框和轻提示">
      <Space wrap>
        <Button onClick={() => setOpen(true)}>窗口</Button>
        <Button
          onClick={() =>
            Confirm.warn({
              title: '确认退出全屏？',
              content: '退出全屏后，对学生的远程控制也会结束',
              cancelText: '取 消',
              okText: '确认结束',
            })
          }
        >
          警告
        </Button>
        <Button onClick={() => Confirm.info({ title: '确认开启学生演示？', onOk: () => false })}>询问</Button>
        <Button onClick={() => Confirm.hint({ title: '班级已下课', showCancel: false })}>说明</Button>
        <Button onClick={() => showMessage({ msg: '设备已添加', type: 'success' })}>成功</Button>
        <Button onClick={() => showMessage({ msg: '当前最多只支持4个设备' })}>消息</Button>
        <Button onClick={() => showMessage({ msg: '解锁时间至少间隔 15s', type: 'warning' })}>注意</Button>
        <Button onClick={() => showMessage({ msg: '添加失败', type: 'error', closable: true, duration: 0 })}>
          错误
        </Button>
      </Space>
      <Modal open={isOpen} title="添加设备" width={480} border onClose={() => setOpen(false)}>
        设备需要和这台电脑在同一局域网
      </Modal>
    </Section>
  )
}
