import { useState } from 'react'
import { AccUploadClient, LoggerClient, YkrClient } from '@pages/channels'
import { belowToolbar, globalMessageClient } from '@pages/features/global-message'
import { uploadForStudents } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { getCurrentWindow } from '@pages/window-system'
import { createInteractionActions } from './createInteractionActions'
import { InteractionStore } from './interactionStore'

export const toastTopPx = 50

const openActions = () =>
  createInteractionActions({
    store: InteractionStore,
    session: GlobalStore,
    forwardToStudent: YkrClient.forwardToStudent,
    upload: (uid, capture) => uploadForStudents(AccUploadClient, 'interaction', uid, capture),
    showMessage: (msg) => showMessage({ msg, top: toastTopPx }),
    // The next question may follow at once.
    showGlobalMessage: (msg) =>
      globalMessageClient.message(msg, { type: 'info', duration: 5000, position: belowToolbar }),
    growWindow: () => void getCurrentWindow()?.setSize(428, 480),
    closeWindow: () => getCurrentWindow()?.close(),
    logger: LoggerClient,
  })

/** Each view has its own, so that a start under way is known to the view that made it. */
export const useInteractionActions = () => useState(openActions)[0]
