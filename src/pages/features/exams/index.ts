export { ExamsMenu } from './ExamsMenu'
export { examNotifier } from './run/examNotifier'
export { startExamsCacheStorage } from './run/startExamsCacheStorage'
