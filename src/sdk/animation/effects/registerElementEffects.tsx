import { mapValues } from 'lodash-es'
import type { EffectProps } from '../../kernel/effects/effectRegistries'
import { elementEffectRegistry } from '../../kernel/effects/effectRegistries'
import { effectView } from './EffectBox'
import { elementEffects } from './elementEffects'

const None = ({ children }: EffectProps) => <>{children}</>
const views = { None, ...mapValues(elementEffects, effectView) }

export function registerElementEffects() {
  Object.assign(elementEffectRegistry, views)
}
