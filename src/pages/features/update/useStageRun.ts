import { useLayoutEffect, useState } from 'react'
import { AppUpdaterClient } from '@pages/channels'
import { StageRun, type StageView, type UpdateStage } from './StageRun'

/** Follows a stage for as long as its view is there. The stage is taken at the first drawing. */
export function useStageRun(stage: UpdateStage, { asksAtStart = false } = {}): StageView {
  const [view, setView] = useState<StageView>({ percent: 0, isRunning: true })
  const [run] = useState(() => new StageRun(stage, setView, AppUpdaterClient.isUpdating))

  // As soon as the view is there: the last news of a stage may come at once, and only once.
  useLayoutEffect(() => {
    run.begin()
    const stopListening = AppUpdaterClient.onProgress(run.follow)
    if (asksAtStart) {
      // Without an answer the bar waits for the next news.
      void AppUpdaterClient.isUpdating().then(
        ({ progress }) => run.follow(progress),
        () => {},
      )
    }
    return () => {
      stopListening()
      run.dispose()
    }
  }, [run, asksAtStart])

  return view
}
