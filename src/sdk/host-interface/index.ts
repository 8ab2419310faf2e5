/**
 * What code outside of the SDK may import of it. Inside the SDK, import the file itself: a list like this one leads to
 * import cycles.
 */
export { createOpenError, createSyncError } from '../package/coursewareErrors'
export { classifyCoursewareFiles, CoursewareFilePaths, nowDocumentTime } from '../package/coursewareFiles'
export { ReferenceManager } from '../package/resources/ReferenceManager'
export { uriAdapter } from '../model/uriAdapter'
export * from '../text-layer'
export * from './sdkBase'
export * from './sdkCommon'
