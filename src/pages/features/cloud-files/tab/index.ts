export { FileRoutes } from './FileRoutes'
