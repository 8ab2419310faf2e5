import { vxBoardChannel } from '@shared/channels/vxBoard'
import { createClient } from '@pages/channels'

/** The boards that a program of their own draws. */
export const VxBoardClient = createClient(vxBoardChannel)
