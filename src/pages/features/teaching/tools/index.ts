export { InClassToolbar } from './InClassToolbar'
export { HomeworkCollectButton } from './switches/HomeworkCollectButton'
export { HomeworkCollectLabel } from './switches/HomeworkCollectLabel'
