import { Dropdown as AntdDropdown } from 'antd'
import './Dropdown.css'

export const Dropdown = AntdDropdown
