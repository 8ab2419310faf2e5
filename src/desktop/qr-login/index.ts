export { LoginService } from './LoginService'
