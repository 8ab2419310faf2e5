// For code outside of the SDK. Inside it, import the file itself.
import './tooltip.css'

export { BaseModal } from './BaseModal'
export { Image } from './Image'
export { PortalModal } from './PortalModal'
export { PureImage } from './PureImage'
export { SafeImage } from './SafeImage'
export { StaticMathFormula as MathFormula } from './StaticMathFormula'
export type { ShapeCropTransform } from './useImageTransformStyle'
