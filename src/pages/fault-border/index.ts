export { FaultBorder, ToolBorders } from './FaultBorder'
