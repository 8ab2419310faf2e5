// A desktop process of its own, for tests of how one starts and ends. Arguments: the profile, then those of the app.
// Prints a line when its window is open, and one for each second start.
import { launch } from '../launch.ts'

const [profile] = process.argv.slice(2)
const shell = launch({ name: 'test', version: '1.0.0', profile, pages: profile, headless: true })

if (!(await shell.app.lock((args) => console.log('started again with', args.at(-1))))) await shell.app.exit(0)
await shell.open({ url: 'about:blank' })
console.log('open')
