import { Control } from '../frame/control'
import type { Routes } from '../frame/routes'
import { StandIn } from '../frame/standIn'

/** All commands but two are answered with an empty record; the log shows what the boards were told. */
const commands = [
  'GET /api/hideboard/:id',
  'GET /api/closeboard/:id',
  'GET /api/exit',
  'POST /api/switchmode/:id',
  'GET /api/clear/:id',
  'GET /api/undo/:id',
  'GET /api/redo/:id',
  'POST /api/setconfig/:id',
  'POST /api/setinitconfig/:id',
  'GET /api/clearslides/:id',
  'POST /api/gotoslide/:id',
  'POST /api/takeimage/:id',
  'POST /api/updatecursor/:id',
  'GET /api/checkhealth',
]

/** The board service, which draws full-screen boards on Windows. Here it shows nothing. */
export function createBoardService() {
  const routes: Routes = {
    ...Object.fromEntries(commands.map((command) => [command, () => ({})])),
    'POST /api/showboard/:id': ({ params }) => ({ windowHandle: 1000 + (Number(params.id) || 0) }),
    'GET /api/checkdevice': () => ({ type: 'board' }),
  }
  return new StandIn({ name: 'board-service', routes }, new Control())
}
