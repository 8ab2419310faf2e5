import { useEffect, useRef, useState } from 'react'
import type { InsertedPictureLayout } from '@sdk/elements/picture/display-mode/pictureDisplayTools'
import { FontIcon } from '@sdk/icons/FontIcon'
import { EventNameOfOrvuPlay } from '@sdk/kernel/constants/hostEvents'
import { StagePlayMode } from '@sdk/kernel/ids/IStageToolService'
import { blankBoard } from '@sdk/play/opening/blankBoard'
import { initOrvuPlay } from '@sdk/startup/initOrvuPlay'
import { onHostMessage, postToHost } from '../hostMessages'
import { PlayerStage } from '../PlayerStage'
import { MarkBoard } from './MarkBoard'
import { isLost, measurePicture } from './measurePicture'

/** Several pictures: all beside each other, and each alone to write on, to turn and to mark. */
export function PictureDisplayPage() {
  const stage = useRef<HTMLDivElement>(null)
  const [isLoading, setLoading] = useState(true)
  useEffect(
    () =>
      onHostMessage('pictures', async (sources) => {
        await showPictures(stage.current!, sources)
        setLoading(false)
      }),
    [],
  )
  return <PlayerStage ref={stage} isLoading={isLoading} />
}

const markTool = {
  id: 'mark',
  title: '标记',
  icon: <FontIcon name="star" />,
  popupContent: MarkBoard,
}

async function showPictures(container: HTMLElement, sources: string[]) {
  const pictures = await Promise.all(sources.map(measurePicture))
  const play = await initOrvuPlay({
    container,
    dataProvider: { type: 'model', data: blankBoard },
    options: {
      isAuth: true,
      userInterface: {
        kernel: {
          stage: {
            playMode: StagePlayMode.gridPicture,
            stageTool: { custom: { pc: { customTeachToolSlot: { slotItems: { mark: markTool } } } } },
          },
        },
      },
      analyticsReport: {},
    },
  })
  await play.stage.initEditPicture(pictures)

  const reportPicture = () => {
    const isAlone = play.stage.getPlayMode() === StagePlayMode.picture
    play.stage.updateStageToolConfig({ custom: { pc: { customTeachToolSlot: { show: isAlone } } } })
    postToHost({ type: 'onPictureChange', data: isAlone ? play.stage.getCurrSlideIndex() : undefined })
  }
  play.on('slide.goto', reportPicture)
  play.on('image.return', reportPicture)
  play.stage.onSlideSwitch(reportPicture)

  play.on(EventNameOfOrvuPlay.exitDisplay, () => postToHost({ type: 'exitDisplay' }))
  play.on(EventNameOfOrvuPlay.minimize, () => postToHost({ type: 'minimize' }))
  play.on(EventNameOfOrvuPlay.insertVx, (shown: InsertedPictureLayout[]) => {
    const data = shown.filter(({ source }) => !isLost(source))
    if (data.length > 0) postToHost({ type: 'insertVx', data })
  })
  window.addEventListener('pointerup', () => postToHost({ type: 'onPointerup' }))
}
