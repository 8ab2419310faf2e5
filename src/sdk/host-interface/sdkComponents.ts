// For code outside of the SDK. Inside it, import the file itself.
import '../ui/tooltip.css'

export { BaseModal } from '../ui/BaseModal'
export { Image } from '../ui/Image'
export { PortalModal } from '../ui/PortalModal'
export { PureImage } from '../ui/PureImage'
export { SafeImage } from '../ui/SafeImage'
export { StaticMathFormula as MathFormula } from '../elements/formula/view/StaticMathFormula'
export type { ShapeCropTransform } from '../ui/useImageTransformStyle'
