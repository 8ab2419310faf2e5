import { RootDirType } from '../cloud-files/fileTypes'

/** Uploads of files that are handed out in class. */
export const fileDistributionGroup = RootDirType.fileDistribution

/** Files in one distribution, those in folders included. */
export const distributionMaxFiles = 2056

/** Characters. */
export const distributionNameMaxLength = 255
