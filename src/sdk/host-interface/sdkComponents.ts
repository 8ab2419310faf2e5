// For code outside of the SDK. Inside it, import the file itself.
import '../kernel/components/tooltip.css'

export { BaseModal } from '../kernel/components/BaseModal'
export { Image } from '../kernel/components/Image'
export { PortalModal } from '../kernel/components/PortalModal'
export { PureImage } from '../kernel/components/PureImage'
export { SafeImage } from '../kernel/components/SafeImage'
export { StaticMathFormula as MathFormula } from '../elements/formula/view/StaticMathFormula'
export type { ShapeCropTransform } from '../kernel/components/useImageTransformStyle'
