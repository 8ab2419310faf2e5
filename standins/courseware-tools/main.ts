/*
 * Runs the courseware tools by themselves, with the default salt and multiplier.
 */
import { runAlone } from '../frame/runAlone'
import { createCoursewareTools } from './coursewareTools'

await runAlone(createCoursewareTools())
