import type { AssetKey } from '../../assets/AssetKey'
import { getAssetInfo, sdkAssets } from '../../assets/sdkAssets'

export interface AnimationSound {
  /** Shown to authors, and stored with the animation. */
  name: string
  /** Address of the file; empty for silence. */
  source: string
  /** Stored with the animation in place of the address. */
  hash: string
}

type SoundKey = Extract<AssetKey, `orvu_images_animation_audio_${string}`>
type SoundAsset = SoundKey extends `orvu_images_animation_audio_${infer Name}` ? Name : never

const sound = (name: string, asset: SoundAsset): AnimationSound => ({
  name,
  source: sdkAssets[`orvu_images_animation_audio_${asset}`],
  hash: getAssetInfo(`images_animation_audio_${asset}`).hash,
})

/** The sounds that every courseware may use. */
export const animationAudioList: readonly AnimationSound[] = [
  { name: '无', source: '', hash: '' },
  sound('鼓掌', 'Applause'),
  sound('箭头', 'Arrow'),
  sound('爆炸', 'Bomb'),
  sound('照相机', 'Camera'),
  sound('收款机', 'Cashreg'),
  sound('风铃', 'Chimes'),
  sound('硬币', 'Coin'),
  sound('鼓声', 'Drumroll'),
  sound('激光', 'Laser'),
  sound('微风', 'Wind'),
]
