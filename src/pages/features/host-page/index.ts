export { isLinux, teachingToolbarRect } from './teachingToolbarRect'
