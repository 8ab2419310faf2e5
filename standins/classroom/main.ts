import { parseArgs } from 'node:util'
import { runAlone } from '../frame/runAlone'
import { roomOfProgram } from '../frame/roomOfProgram'
import { createClassroom } from './classroom'
import { practiceUpdate } from './updateMethods'

const { DISCOVERY_FOLDER: discoveryFolder, NATIVE_WEBSOCKET_SERVICE: serviceName } = process.env

/** With `--folder` the teacher's settings are still there at the next start. */
const { folder } = parseArgs({ options: { folder: { type: 'string' } } }).values

// Clients without discovery look for the service at its usual port.
const port = discoveryFolder ? 0 : 12376

await runAlone(
  createClassroom({ discoveryFolder, serviceName, update: practiceUpdate, computer: roomOfProgram().computer, folder }),
  { port },
)
