export const examRatingNotices = [
  {
    id: '1',
    message: '温馨提示：以下评分结果仅供教师参考，不建议直接公布学生的排名信息',
    noClosed: true,
  },
]
