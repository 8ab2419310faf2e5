const localFile = 'file://'

/** Pages can't load files of this machine by their own address. */
export const fileAddress = (url: string) =>
  url.startsWith(localFile) ? (window.__shell?.fileAddress(url.slice(localFile.length)) ?? url) : url
