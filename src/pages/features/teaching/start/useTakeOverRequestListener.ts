import { useEffect } from 'react'
import { answerTakeOverRequests } from './answerTakeOverRequests'
import { pageTools } from './pageTools'

export const useTakeOverRequestListener = () => useEffect(() => answerTakeOverRequests(pageTools), [])
