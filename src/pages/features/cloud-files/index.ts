export * from './downloads'
export * from './model'
export * from './operations'
export * from './views'
