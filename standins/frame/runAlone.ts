import { fstatSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { takeRealTime } from './pace'
import type { StandIn } from './standIn'

interface Address {
  host?: string
  port?: number
  /** Keeps the port for the next start, as somebody may have written down addresses. */
  portFile?: string
}

/**
 * Runs a program as a process of its own: one JSON line with its address, then service until its parent ends. Meanwhile a
 * file in the folder `DEMO_SCHOOL` names the address too, for whoever wants to steer the running program.
 */
export async function runAlone(standIn: StandIn, address: Address = {}) {
  takeRealTime()
  const { port, url } = await listen(standIn, address)
  const { name } = standIn.program
  const { DEMO_SCHOOL: school, DEMO_ROOM: room = '1' } = process.env
  const announcement = school && join(school, `${name}${room === '1' ? '' : `-${room}`}.json`)
  if (announcement) {
    mkdirSync(school, { recursive: true })
    writeFileSync(announcement, JSON.stringify({ url, pid: process.pid }))
  }
  const end = async () => {
    if (announcement) rmSync(announcement, { force: true })
    await standIn.close()
    process.exit(0)
  }
  process.once('SIGTERM', end).once('SIGINT', end).once('SIGHUP', end)
  whenParentEnds(end)
  // Whoever reads it may end the program at once.
  console.log(JSON.stringify({ name, port, url }))
}

async function listen(standIn: StandIn, { portFile, ...address }: Address) {
  if (!portFile) return standIn.listen(address)
  const lastPort = Number(readOrNothing(portFile) ?? 0)
  // Somebody else may have the port by now.
  const running = await standIn.listen({ ...address, port: lastPort }).catch(() => standIn.listen(address))
  writeFileSync(portFile, String(running.port))
  return running
}

/** The address of another program of the same demo school, while it runs. */
export function findRunning(name: string): string | undefined {
  const { DEMO_SCHOOL: school } = process.env
  const announcement = school && readOrNothing(join(school, `${name}.json`))
  return announcement ? JSON.parse(announcement).url : undefined
}

function readOrNothing(path: string) {
  try {
    return readFileSync(path, 'utf8')
  } catch {
    return undefined
  }
}

export function whenParentEnds(end: () => void) {
  const stdin = fstatSync(0)
  if (stdin.isFIFO() || stdin.isSocket()) return void process.stdin.once('end', end).once('error', end).resume()
  // Started without a pipe there is nothing to listen on, but an orphan gets another parent.
  const parent = process.ppid
  setInterval(() => process.ppid !== parent && end(), 500).unref()
}
