import { mapValues } from 'lodash-es'
import { elementEffectRegistry, type EffectProps } from '../../kernel/effects/effectRegistries'
import { effectView } from './EffectBox'
import { elementEffects } from './elementEffects'
import { SquaresWireOut } from './SquaresWireOut'

const None = ({ children }: EffectProps) => <>{children}</>
const views = { None, SquaresWireOut, ...mapValues(elementEffects, effectView) }

export function registerElementEffects() {
  Object.assign(elementEffectRegistry, views)
}
