import type { ChannelContract, SendingWay } from '@shared/channels/channelContract'
import { createMainChannel, type MainChannelClient } from './MainChannelClient'

type Operation = (...args: any[]) => unknown

const sendingWays: Record<SendingWay, (channel: MainChannelClient, command: string) => Operation> = {
  invoke:
    (channel, command) =>
    (...args) =>
      channel.invoke(command, args),
  call:
    (channel, command) =>
    (...args) =>
      channel.call(command, args),
  done:
    (channel, command) =>
    async (...args) =>
      channel.call(command, args),
  listen:
    (channel, command) =>
    (...args) => {
      const handler = args.pop()
      return channel.listen(command, args, handler)
    },
}

/** The typed client of a channel. `commandOf` gives the command behind an operation's name, by default the same. */
export function clientOf<Commands extends object>(
  channel: MainChannelClient,
  { commands }: ChannelContract<Commands>,
  commandOf = (operation: string) => operation,
): Commands {
  const ways = Object.entries(commands) as [string, SendingWay][]
  return Object.fromEntries(
    ways.map(([operation, way]) => [operation, sendingWays[way](channel, commandOf(operation))]),
  ) as Commands
}

export function createClient<Commands extends object>(contract: ChannelContract<Commands>): Commands {
  return clientOf(createMainChannel(contract.name), contract)
}
