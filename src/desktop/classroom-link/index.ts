export { WebsocketClient, type LinkListener, type LinkOptions } from './WebsocketClient'
export { fromStudent, injectWsService, WsService } from './WsService'
