import { stopBrowserCommandsInFrame } from './browserHabits.ts'

// Runs in every embedded page of another origin, before the page's own scripts.
stopBrowserCommandsInFrame()
