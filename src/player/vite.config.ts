import { mergeConfig } from 'vite'
import common from '../../vite.config.ts'

/** The player's pictures and sounds lie beside its page, so they show whatever cloud is set. */
export default mergeConfig(common, { publicDir: '../sdk/assets/public' })
