/*
 * Answers each text in turn; `SourcePlaces` pairs answers by order alone.
 */
import { parentPort, workerData } from 'node:worker_threads'
import { createSourceNamer } from './nameSources'

const nameSources = createSourceNamer(workerData)

parentPort!.on('message', (text: string) => parentPort!.postMessage(nameSources(text)))
