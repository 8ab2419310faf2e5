import { relayPort } from './relayPort'

// Only windows of the app itself have the shell's bridge.
const shell = window.__shell
if (shell) relayPort(shell, window)
