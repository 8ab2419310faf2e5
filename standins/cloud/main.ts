import { runAlone } from '../frame/runAlone'
import { createCloud } from './cloud'

await runAlone(createCloud())
