import type { MessageOptions } from '@pages/ui-kit'

/** Devices that return are told again, but nobody tells those that a refusing or silent service has left out. */
export const untoldDevices: MessageOptions = { msg: '学生设备可能未收到指令，请重试', type: 'error' }
