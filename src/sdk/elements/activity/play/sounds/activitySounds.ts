import { sdkAssets } from '../../../../assets/sdkAssets'
import type { ActivityModel } from '../../ActivityModel'
import { ActivityAudioPool } from './ActivityAudioPool'

const activitySounds = {
  reset: sdkAssets.orvu_images_activity_audio_click,
  dragIn: sdkAssets.orvu_images_activity_audio_get_in,
  dragLeave: sdkAssets.orvu_images_activity_audio_moveback,
  allTrue: sdkAssets.orvu_images_activity_audio_victory,
  checkAnswerTrue: sdkAssets.orvu_images_activity_audio_right,
  checkAnswerWrong: sdkAssets.orvu_images_activity_audio_wrong2,
}
export type ActivitySound = keyof typeof activitySounds

const activityAudioPool = new ActivityAudioPool()

/** Nothing is heard of an activity that has its sounds off. */
export function playActivitySound(activity: ActivityModel, sound: ActivitySound) {
  if (activity.data.get('isPlayAudio')) void activityAudioPool.play({ type: 'COMMON', src: activitySounds[sound] })
}

/** Goes on when the sound has ended, or after `pauseMs` where there is none. */
export async function playActivitySoundThen(
  activity: ActivityModel,
  sound: ActivitySound,
  pauseMs: number,
  next: () => void,
) {
  const isHeard =
    activity.data.get('isPlayAudio') &&
    (await activityAudioPool.play({ type: 'COMMON', src: activitySounds[sound], ended: next }))
  if (!isHeard) setTimeout(next, pauseMs)
}
