/*
 * Runs the courseware service on its own, with an optional folder from the command line.
 */
import { parseArgs } from 'node:util'
import { runAlone } from '../frame/runAlone'
import { createCoursewareService } from './coursewareService'

const { folder } = parseArgs({ options: { folder: { type: 'string' } } }).values

await runAlone(createCoursewareService({ folder }))
