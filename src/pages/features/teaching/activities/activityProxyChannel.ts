/** How other windows reach the activities of the main window. */
export const ActivityProxyChannel = {
  createActivity: 'activity-manager-createActivity',
  withdrawQuestion: 'activity-manager-withdrawQuestion',
  startActivity: 'activity-manager-startActivity',
  endActivity: 'activity-manager-endActivity',
  existActivity: 'activity-manager-existActivity',
  updateActivityData: 'activity-manager-updateActivityData',
} as const
