import { runAlone } from '../frame/runAlone'
import { createCoursewareService } from './coursewareService'

await runAlone(createCoursewareService())
