/** What the links to files shall lead to: videos as MP4, pictures in these sizes, valid for three hours. */
export const DetailLinkOptions = {
  turnMp4: true,
  expireSeconds: 10_800,
  w: 800,
  h: 450,
  miniWidth: 200,
  miniHeight: 112,
}
