import type { ChannelContract, Served } from '@shared/channels/channelContract'

export type Operation = (...args: any[]) => unknown

/** Finds the operation behind a command of a channel. */
export interface Controller {
  find(command: string): Operation | undefined
}

/** The contract's list decides what pages can reach; nothing else of the service is a command. */
export function controllerOf<Commands extends object>(
  contract: ChannelContract<Commands>,
  service: Served<Commands>,
): Controller {
  return {
    find(command) {
      if (!Object.hasOwn(contract.commands, command)) return undefined
      const operation = service[command as keyof Commands] as Operation
      return (...args) => operation.apply(service, args)
    },
  }
}
