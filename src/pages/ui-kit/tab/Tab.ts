/*
 * Passes on antd's `Tabs` unchanged and loads the styles beside it.
 */
import { Tabs } from 'antd'
import './Tab.css'

export const Tab = Tabs
