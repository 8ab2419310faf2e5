import type { AssetKey } from '../../assets/AssetKey'

export interface AnimationSound {
  /** Shown to authors, and stored with the animation. */
  name: string
  /** Nothing for silence. */
  asset?: AssetKey
}

const sound = (name: string, asset: string): AnimationSound => ({ name, asset: `orvu_images_animation_audio_${asset}` })

/** The sounds that every courseware may use. */
export const animationSounds: readonly AnimationSound[] = [
  { name: '无' },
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
