export { askTeacher } from './askTeacher'
export { fetchUserAuthClasses, miscCacheStore } from './class-cache/miscCacheStore'
export { classWorkspaceStore } from './class-workspace/classWorkspaceStore'
export { ShareScope, shareScopeOptions, type ShareScopeOption } from './class-workspace/shareScopes'
export { getWorkspaceClass, useIsWorkspaceClassInClass, workspaceRootFolder } from './class-workspace/workspaceClass'
export { fileKindFilters, getFileKindLabel } from './cloud-files/fileKindFilters'
export { FileItemType, RootDirType, vxFileSizeLimit } from './cloud-files/fileTypes'
export {
  checkChildNameClash,
  checkStorageEnough,
  deleteFilesAndDirs,
  fetchDirInfo,
  fetchDirsFiles,
} from './cloud-files/folderRequests'
export { parseExtraState } from './cloud-files/parseExtraState'
export { refreshStudentSharedFiles } from './cloud-files/refreshStudentSharedFiles'
export { showFilesToast } from './cloud-files/showFilesToast'
export { ClassSearchEmpty, ClassSearchEmptySmall, LoadErrorEmpty, NoClassEmpty } from './empty-states/classEmptyStates'
export { toOptionTextAnswers } from './exams/examAnswers'
export { ExamSampleTab } from './exams/ExamSampleTab'
export { examDocExtensions, examRatingNotices } from './exams/examTexts'
export { rankExamResults } from './exams/rankExamResults'
export {
  distributionMaxFiles,
  distributionNameMaxLength,
  fileDistributionGroup,
} from './file-distribution/distributionLimits'
export { distributionRenames, fileDistributionStore } from './file-distribution/fileDistributionStore'
export { classWorkspacePath, fileTabPaths } from './fileTabPaths'
export { filterClassGroups } from './filterClassGroups'
export { goAddClass } from './goAddClass'
export { StatusLabel, StudentBlackScreenLabel, StudentDemoLabel } from './in-class/StatusLabel'
export { tileCollisionDetection } from './in-class/tileCollisionDetection'
export { useActivityStates } from './in-class/useActivityStates'
export { NoticeCarousel } from './notices/NoticeCarousel'
export { openUrlOnStudents } from './remote-commands/openUrlOnStudents'
export { webSiteHistoryLimit, windowModeOptions } from './remote-commands/remoteCommandLimits'
export { wallpaperUploader } from './remote-commands/wallpaperUploader'
export { webPages } from './webPages'
