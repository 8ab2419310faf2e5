import { Table } from 'antd'

export const DataTable = Table
