/*
 * Keeps the parsers of all kinds in one table, where a parser of a scope sits under a key made of
 * scope and kind. A parser has to be registered before a lookup can find it; a lookup without a
 * match gives undefined.
 */
import { inject, injectable } from '../kernel/di/container'
import { ILogService, LoggerName, type Logger } from '../kernel/ids/ILogService'
import type { ISaveInfoService, LookupOptions, SaveInfoParserClass } from '../kernel/ids/ISaveInfoService'

@injectable()
export class SaveInfoService implements ISaveInfoService {
  private saveInfoList = new Map<string, SaveInfoParserClass>()
  private logger: Logger

  constructor(@inject(ILogService) logService: ILogService) {
    this.logger = logService.getLogger(LoggerName.STORAGE)
  }

  register(parser: SaveInfoParserClass, scopeName?: string) {
    const { saveName } = parser
    if (!saveName) throw new Error('saveName undefined')
    // Lookups prefer the common parser, so one of the same name in a scope would never be found.
    if (this.saveInfoList.has(saveName)) throw new Error(`duplicate register: ${saveName}`)
    this.saveInfoList.set(keyOf(saveName, scopeName), parser)
    this.logger.debug('parser registered', saveName, scopeName)
  }

  get(kind: string, { scopeName, matchPolicy = 'CommonFirst' }: LookupOptions = {}): SaveInfoParserClass | undefined {
    const common = this.saveInfoList.get(kind)
    // With kind "A" and scope "S", CommonFirst gives the parser under "A" and tries "S_A" only
    // when there is none. Another policy tries "S_A" first and falls back to "A".
    if (!scopeName || (common && matchPolicy === 'CommonFirst')) return common
    return this.saveInfoList.get(keyOf(kind, scopeName)) ?? common
  }
}

function keyOf(saveName: string, scopeName?: string): string {
  return scopeName ? `${scopeName}_${saveName}` : saveName
}
