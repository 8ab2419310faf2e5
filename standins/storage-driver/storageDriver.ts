import { Control } from '../frame/control'
import { RpcService } from '../frame/rpcSocket'
import { StandIn } from '../frame/standIn'
import { type Room, room as firstRoom } from '../school'
import { FileStore } from './fileStore'
import { Neighbours } from './neighbours'
import { Peers } from './peers'
import { Transfers } from './transfers'

interface Options {
  folder: string
  /** Where it runs. */
  room?: Room
  /** Where the drivers of other teachers' computers tell about themselves. */
  networkFolder?: string
}

/** The storage driver: moves files and knows the other computers of the network. */
export function createStorageDriver({ folder, room = firstRoom, networkFolder }: Options) {
  const control = new Control()
  const push = (method: string, param: unknown) => service.push(method, param)
  const peers = new Peers(room, push, networkFolder ? new Neighbours(networkFolder, room.groupUid) : undefined)
  const transfers = new Transfers(new FileStore(folder), push)
  const service = new RpcService({ ...transfers.methods, ...peers.methods }, control)

  return new StandIn(
    {
      name: 'storage-driver',
      sockets: {
        '/storage-driver': (socket, request) =>
          // Other programs of this machine have no business here.
          request.headers.appcode === 'client' ? service.connect(socket) : socket.close(1008, 'appCode is missing'),
      },
      routes: {
        'POST /control/push': ({ body }) => {
          push(body.method, body.param)
          return {}
        },
      },
      set({ nodes }) {
        if (nodes) peers.add(nodes)
      },
      onClose: () => peers.close(),
    },
    control,
  )
}
