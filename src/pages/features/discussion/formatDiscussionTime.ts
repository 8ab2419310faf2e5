import dayjs from 'dayjs'

const dayMs = 24 * 60 * 60 * 1000

export const formatDiscussionTime = (time: number) =>
  dayjs(time).format(Date.now() - time > dayMs ? 'MM/DD HH:mm' : 'HH:mm')
