import { errorEventBus } from '../kernel/base/errorEventBus'
import { orvuDepsContainer } from '../kernel/di/container'
import { IConfigService } from '../kernel/ids/IConfigService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { initPlayShortcuts } from './initPlayShortcuts'
import type { PublicApi } from './public-api/createPublicApi'

/** Of the start that came last: those of failed ones hear nothing more. */
let captureError: ((report: unknown) => void) | undefined
let isListening = false

/** Tells the host of mounts and failures. */
export function installLifeCycleHooks(api: PublicApi, play: object) {
  const configService = orvuDepsContainer.get(IConfigService)
  const lifeCycle = configService.getLifeCycle()

  captureError = lifeCycle?.errorCaptured
  if (!isListening) errorEventBus.register('ErrorCapture', (report: unknown) => captureError?.(report))
  isListening = true

  const firstMount = orvuDepsContainer.get(IStageService).registerStageMount(() => {
    firstMount.dispose()
    lifeCycle?.afterStageMount?.(api, play)
    if (configService.getUserInterface().kernel?.stage?.playMode !== true) initPlayShortcuts()
  })
  orvuDepsContainer.get(ISlideService).registerSlideMount(() => lifeCycle?.afterSlideMount?.(api))
}
