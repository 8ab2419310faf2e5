import { IotClient, LoggerClient, SystemClient, WsClient } from '@pages/channels'

/** Carries out what the school's cloud asks of this machine. Returns what ends it. */
export function followMachineCommands(): () => void {
  const stopListening = [
    IotClient.onPull('thing.service.reboot', () => command('reboot')),
    IotClient.onPull('thing.service.shutdown', () => command('shutdown')),
    IotClient.onPull('thing.service.wakeup', ({ mac = [] }: { mac?: string[] }) => {
      LoggerClient.info('start wakeup')
      // Machines that are off can't tell whether they heard it, so there is nothing to report either.
      if (mac.length > 0) SystemClient.wakeUp(mac).catch(() => {})
    }),
  ]
  return () => stopListening.forEach((stop) => stop())
}

async function command(name: 'reboot' | 'shutdown') {
  LoggerClient.info(`start ${name}`)
  try {
    await WsClient.call(`device.${name}`)
  } catch (error) {
    LoggerClient.error(`start ${name} error`, error)
  }
}
