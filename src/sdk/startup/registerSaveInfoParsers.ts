import { animationSaveInfoParsers } from '../animation/records/AnimationSaveInfoParser'
import { orvuDepsContainer } from '../kernel/di/container'
import { IComponentService } from '../kernel/ids/IComponentService'
import { ISaveInfoService } from '../kernel/ids/ISaveInfoService'
import { saveInfos } from '../save-info/saveInfos'

/** Fills the registry once, when all element types are known. Each type's own parsers are scoped by its name. */
export function registerSaveInfoParsers() {
  const registry = orvuDepsContainer.get(ISaveInfoService)
  for (const parser of saveInfos) registry.register(parser)
  for (const { type, saveInfoParser = [] } of orvuDepsContainer.get(IComponentService).getAllComponentsSync())
    for (const parser of saveInfoParser) registry.register(parser, type)
  for (const parser of animationSaveInfoParsers) registry.register(parser)
}
