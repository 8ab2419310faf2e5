import { useEffect } from 'react'
import { answerTakeOverRequests } from './answerTakeOverRequests'
import { teachingTools } from './teachingTools'

export const useTakeOverRequestListener = () => useEffect(() => answerTakeOverRequests(teachingTools), [])
