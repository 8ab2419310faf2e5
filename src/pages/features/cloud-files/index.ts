export * from './model'
export * from './views'
