import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'

/**
 * Makes a program of a shell script. A shell writes it: a file that is open in this process is also held for a moment by
 * whatever another test starts just then, and meanwhile nobody can run it.
 */
export function writeProgram(path: string, script = '') {
  mkdirSync(dirname(path), { recursive: true })
  execFileSync('sh', ['-c', 'cat > "$0" && chmod 755 "$0"', path], { input: `#!/bin/sh\n${script}\n` })
}
