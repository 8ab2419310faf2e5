export { MervikService } from './MervikService'
