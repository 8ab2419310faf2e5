import { fstatSync, mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { StandIn } from './standIn'

/**
 * Runs a program as a process of its own: one JSON line with its address, then service until its parent ends. Meanwhile a
 * file in the folder `DEMO_SCHOOL` names the address too, for whoever wants to steer the running program.
 */
export async function runAlone(standIn: StandIn, address?: { host?: string; port?: number }) {
  const { port, url } = await standIn.listen(address)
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

export function whenParentEnds(end: () => void) {
  const stdin = fstatSync(0)
  if (stdin.isFIFO() || stdin.isSocket()) return void process.stdin.once('end', end).once('error', end).resume()
  // Started without a pipe there is nothing to listen on, but an orphan gets another parent.
  const parent = process.ppid
  setInterval(() => process.ppid !== parent && end(), 500).unref()
}
