import { lowerFirst } from 'lodash-es'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { forward } from './forward'

/** The component pool, and what element types offer to hosts: `text`, `picture` and so on. */
export function createComponentApi() {
  const components = orvuDepsContainer.get(IComponentService)
  const logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.ORVU_PLAY)
  const api = {
    ...forward(components, ['getComponent', 'getComponentSync', 'getAllComponentName', 'use']),

    /** Again after types were added. */
    installComponentExtApi() {
      try {
        for (const type of components.getAllComponentName()) {
          const extension = components.use(type)
          if (hasMembers(extension)) Object.assign(api, { [lowerFirst(type)]: extension })
        }
      } catch (error) {
        logger.error('注册元素接口失败：', error)
      }
    },
  }
  api.installComponentExtApi()
  return api
}

/** An extension is an instance, whose operations lie on its class. */
function hasMembers(extension: object) {
  return Object.keys(extension).length > 0 || Object.getPrototypeOf(extension) !== Object.prototype
}
