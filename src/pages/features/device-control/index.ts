export { ControlView } from './controlViews'
