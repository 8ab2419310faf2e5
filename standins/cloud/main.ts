import { parseArgs } from 'node:util'
import { runAlone } from '../frame/runAlone'
import { createCloud } from './cloud'

/** With `--folder` the teacher's files and papers are still there at the next start. */
const { folder } = parseArgs({ options: { folder: { type: 'string' } } }).values

await runAlone(createCloud({ folder }))
