/** A device was taken by another class. */
export const getpreemptNoticeId = (deviceUid: string) => `preempt-${deviceUid}`
export const getunJoinStudentNoticeId = () => 'unJoinStudentNoticeId'
export const getDelayNoticeId = () => 'delayNoticeId'
export const getExamsNoticeId = () => 'examsNoticeId'
export const getOfflineNoticeId = () => 'offlineNoticeId'
export const getHomeworkNoticeId = () => 'homeworkNoticeId'
export const getHomeworkFinishId = () => 'homeworkNoticeFinishId'
export const getWakeUpDeviceErrorId = () => 'wakeUpDeviceErrorId'
export const getPreemptStudentRecordsId = () => 'preemptStudentRecordsId'
