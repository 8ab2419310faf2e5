export { WebsocketClient, type LinkListener, type LinkOptions } from './WebsocketClient'
export { injectWsService, WsService } from './WsService'
