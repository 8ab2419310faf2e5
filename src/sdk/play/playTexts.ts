import type { Locale } from '../kernel/ids/ComponentDescriptor'

export const playTexts: Locale = {
  namespace: 'orvu',
  lang: {
    'zh-CN': {
      courseware_loading: '课件加载中',
      courseware_empty: '课件中没有可以播放的页面',
      courseware_encrypted: '课件已加密，无法打开',
      auth_failure: '没有权限打开此课件',
      link_expired: '链接已失效，请重新获取',
      courseware_load_failure: '课件加载失败，请重新加载',
      courseware_damaged: '课件内容已损坏，无法打开',
      courseware_not_found: '课件不存在或已被删除',
      connection_failure: '连接失败，请检查网络后重试',
      reload: '重新加载',
    },
    en: {
      courseware_loading: 'Loading courseware',
      courseware_empty: 'This courseware has no slides to play',
      courseware_encrypted: 'This courseware is encrypted and can’t be opened',
      auth_failure: 'You are not allowed to open this courseware',
      link_expired: 'This link has expired. Ask for a new one',
      courseware_load_failure: 'The courseware could not be loaded. Load it again',
      courseware_damaged: 'This courseware is damaged and can’t be opened',
      courseware_not_found: 'This courseware does not exist any more',
      connection_failure: 'No connection. Check the network and try again',
      reload: 'Load again',
    },
  },
}
