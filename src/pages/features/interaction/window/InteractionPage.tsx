import { useEffect } from 'react'
import { YkrClient } from '@pages/channels'
import { InteractionStatus } from '@pages/classroom'
import { withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import { InteractionStore } from '../interactionStore'
import { useInteractionActions } from '../useInteractionActions'
import { AnsweringView } from './AnsweringView'
import { MarkingView } from './MarkingView'
import { ResultsView } from './ResultsView'
import { SetupView } from './SetupView'

/** One question to the class: from the picture of the screen to the result. Each opening begins a new one, unless one is going on. */
function InteractionPage() {
  useStudentAnswers()
  const info = InteractionStore(({ interactionInfo }) => interactionInfo)
  if (!info?.status) return null
  if (info.status === InteractionStatus.ing) return <AnsweringView info={info} />
  if (info.status === InteractionStatus.setAnswer) return <MarkingView info={info} />
  if (info.status === InteractionStatus.end) return <ResultsView info={info} />
  return <SetupView />
}

function useStudentAnswers() {
  const { saveStudentAnswer } = useInteractionActions()
  useEffect(() => {
    const { hasBegun, createInteraction } = InteractionStore.get()
    if (!hasBegun()) createInteraction()
    return YkrClient.onReceiveStudentNotify(({ method, params }, { teachingDeviceUid }) => {
      if (method === 'student.classroom.interaction.notifySubmitAnswer') saveStudentAnswer(params, teachingDeviceUid)
    })
  }, [saveStudentAnswer])
}

export default withWindowProvider(WindowKey.interaction)(InteractionPage)
