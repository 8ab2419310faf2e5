export { ClassWorkspace } from './ClassWorkspace'
