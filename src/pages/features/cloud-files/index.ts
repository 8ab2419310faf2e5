export * from './downloads'
export * from './model'
export * from './views'
