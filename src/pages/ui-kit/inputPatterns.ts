const byte = '(?:25[0-5]|2[0-4]\\d|1\\d\\d|[1-9]?\\d)'

/** What a whole text must look like. */
export const inputPatterns = {
  /** Each number is written without leading zeros. */
  ipV4: new RegExp(`^(?:${byte}\\.){3}${byte}$`),
  /** Chinese, letters, digits and hyphens. */
  deviceName: /^[a-zA-Z0-9\u4e00-\u9fa5-]+$/,
  /** A host name such as "www.school.com.cn", without scheme, port or path. */
  webSiteUrl: /^(?:[a-zA-Z0-9]+\.){2}(?:(?:com|org|net)\.)?(?:com|cn|net|org|biz|info|cc|tv|top|vip)$/,
}
