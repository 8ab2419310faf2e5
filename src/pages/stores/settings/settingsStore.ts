import { credentialsChannel } from '@shared/channels/credentials'
import { createClient, LoggerClient } from '@pages/channels'
import { createCrossWindowStore, draftMiddleware, PersistStorage } from '..'
import { createSettings, loadPassword, savedSettings } from './createSettings'

const name = 'mix_window_setting_storage'
const tools = { credentials: createClient(credentialsChannel), logger: LoggerClient }

const store = createCrossWindowStore(
  {
    storageKey: name,
    storageCreator: () => new PersistStorage({ name, noCacheProps: ['debugSetting'], ...savedSettings }),
  },
  draftMiddleware(createSettings(tools), { autoFreeze: false }),
)

/** The teacher's settings for this computer and for the student devices. */
export const SettingsStore = Object.assign(store, {
  mount: ((mount) => async () => {
    await mount()
    void loadPassword(store, tools)
  })(store.mount),
})
