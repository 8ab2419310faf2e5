export { FileDistributionButton } from './FileDistributionButton'
