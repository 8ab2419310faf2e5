export { clickApp } from './clickApp'
export { isLinux, teachingToolbarRect } from './teachingToolbarRect'
