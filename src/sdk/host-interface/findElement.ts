import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { Logger } from '../kernel/ids/ILogService'
import type { ElementModel } from '../model/ElementModel'

/** Hosts may still name elements that are gone. These are logged, and give nothing. */
export function findElement(id: string, logger: Logger): ElementModel | undefined {
  try {
    return serviceAccessor.modelService.getModelSync(id)
  } catch (error) {
    logger.error(`element ${id} not found, `, error)
    return undefined
  }
}
