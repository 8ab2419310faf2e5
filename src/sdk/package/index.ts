// What element families need of the package layer. Inside the SDK, import the file itself.
export { createOpenError, createSyncError } from './coursewareErrors'
export { classifyCoursewareFiles, CoursewareFilePaths, nowDocumentTime } from './coursewareFiles'
export { ReferenceManager } from './resources/ReferenceManager'
export { uriAdapter } from '../model/uriAdapter'
