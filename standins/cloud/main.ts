import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { findRunning, runAlone } from '../frame/runAlone'
import { createCloud } from './cloud'

/** With `--folder` the teacher's files and papers are still there at the next start, at the same addresses. */
const { folder } = parseArgs({ options: { folder: { type: 'string' } } }).values

await runAlone(
  createCloud({ folder, findCoursewareService: () => findRunning('courseware') }),
  folder ? { portFile: join(folder, 'port') } : {},
)
