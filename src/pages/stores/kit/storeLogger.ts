import type { Logger } from '@shared/logger'

export const storeLogger: Pick<Logger, 'error'> = console
