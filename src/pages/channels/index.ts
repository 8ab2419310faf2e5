export {
  AccDownloadClient,
  AccNodeClient,
  AccUploadClient,
  AccWsClient,
  AppUpdaterClient,
  ClipboardClient,
  ExamParseClient,
  FileOpenClient,
  IotClient,
  linuxPanelClients,
  LoginClient,
  MervikClient,
  SystemClient,
  WsClient,
  YkrClient,
} from './clients'
export { createClient } from './createClient'
export { LoggerClient } from './LoggerClient'
export { WindowProxy } from './WindowProxy'
