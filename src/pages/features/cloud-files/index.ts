export * from './downloads'
export * from './operations'
export * from './views'
