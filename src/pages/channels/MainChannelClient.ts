import {
  buildInvokeMessage,
  buildListenerOffMessage,
  buildListenMessage,
  type ChannelEnvelope,
  MESSAGE_TYPE_CALLBACK,
  MESSAGE_TYPE_LISTEN_EVENT,
} from '@shared/channel-envelope'
import type { Unsubscribe } from '@shared/exposed'
import { mainPort, type MainPortConnection } from './MainPortConnection'

type Handler = (...event: any[]) => void

/** The page's end of one named channel. */
export class MainChannelClient {
  private readonly invokes = new Map<string, { succeed: (value: any) => void; fail: (reason: unknown) => void }>()
  private readonly listeners = new Map<string, Handler>()

  constructor(
    readonly name: string,
    private readonly connection: MainPortConnection,
  ) {
    connection.register(this)
  }

  /** Fails with what the desktop process says: a text, or a record with `message`. Waits as long as it takes. */
  invoke(command: string, args: unknown[] = []): Promise<any> {
    const envelope = buildInvokeMessage(this.name, command, args)
    return new Promise((succeed, fail) => {
      this.connection.send(envelope)
      this.invokes.set(envelope.uuid, { succeed, fail })
    })
  }

  /** Wants no answer. */
  call(command: string, args: unknown[] = []) {
    this.connection.send(buildInvokeMessage(this.name, command, args))
  }

  listen(command: string, args: unknown[], handler: Handler): Unsubscribe {
    const envelope = buildListenMessage(this.name, command, args)
    this.connection.send(envelope)
    this.listeners.set(envelope.uuid, handler)
    return () => {
      this.listeners.delete(envelope.uuid)
      this.connection.send(buildListenerOffMessage(this.name, command, envelope.uuid))
    }
  }

  receive(envelope: ChannelEnvelope) {
    if (envelope.type === MESSAGE_TYPE_LISTEN_EVENT) this.listeners.get(envelope.cbId)?.(...envelope.result)
    if (envelope.type !== MESSAGE_TYPE_CALLBACK) return
    const { cbId, isSuccess, result } = envelope
    if (isSuccess) this.invokes.get(cbId)?.succeed(result)
    else this.invokes.get(cbId)?.fail(result)
    this.invokes.delete(cbId)
  }

  /** The envelope with this `uuid` never left the page. */
  fail(uuid: string, reason: unknown) {
    this.invokes.get(uuid)?.fail(reason)
    this.invokes.delete(uuid)
  }
}

/** A page has one client for each channel name. */
export function createMainChannel(name: string, connection = mainPort): MainChannelClient {
  return new MainChannelClient(name, connection)
}
