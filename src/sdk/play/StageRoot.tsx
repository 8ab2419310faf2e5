import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import { ServiceProvider } from '../kernel/di/useService'

export function StageRoot() {
  return (
    <ServiceProvider>
      <ElementContainer id="stage" type="Stage" />
    </ServiceProvider>
  )
}
