import { Table } from 'antd'
import './DataTable.css'

export const DataTable = Table
