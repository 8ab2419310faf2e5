import type { ServiceClass } from '@shared/registry'
import { MervikService } from '../analytics'
import { VxBoardService } from '../board-service'
import { WsService } from '../classroom-link'
import { ClipboardService } from '../clipboard'
import { CredentialsService } from '../credentials/CredentialsService'
import { ExamParseService } from '../exam-import'
import { FileOpenService } from '../files'
import { IotService } from '../iot'
import { LogUploaderService } from '../log-collection'
import { LoginService } from '../qr-login'
import { YkrCppService } from '../student-messages'
import { SystemService } from '../system'
import { AccDownloadService, AccNodeService, AccUploadService, AccWsService } from '../transfers'
import { AppUpdateService } from '../update'

/**
 * The services of the desktop process, created in this order when the app starts, each after those it depends on.
 *
 * A new service is a class and a row here. It takes what it needs through its constructor, named by markers in the
 * same order, and answers its channel from then on:
 *
 *     @injectWsService
 *     @injectLogger
 *     export class IotService implements Served<IotCommands> {
 *       constructor(private readonly ws: WsService, private readonly logger: LoggerService) {
 *         serveChannel(iotChannel, this)
 *       }
 *     }
 *     export const injectIotService = createDecorator(IotService)   // for services that need this one
 *
 * The shell, the settings, the logger and the windows come by `injectShell`, `injectSettings`, `injectLogger` and
 * `injectWindow`.
 */
export const services: ServiceClass[] = [
  WsService,
  SystemService,
  IotService,
  LoginService,
  YkrCppService,
  AppUpdateService,
  FileOpenService,
  VxBoardService,
  MervikService,
  CredentialsService,
  AccDownloadService,
  AccUploadService,
  AccNodeService,
  AccWsService,
  ClipboardService,
  LogUploaderService,
  ExamParseService,
]
