import type { Locale } from '../../kernel/ids/ComponentDescriptor'

/** Texts of the entries that element types share. */
export const editMenuTexts: Locale = {
  namespace: 'edit_menu',
  lang: {
    'zh-CN': {
      config_copy: '复制',
      config_cut: '剪切',
      config_paste: '粘贴',
      config_delete: '删除',
      addHyperlink: '添加超链接',
      editHyperlink: '编辑超链接',
      removeHyperlink: '移除超链接',
      config_add_mask: '添加蒙层',
      config_remove_mask: '移除蒙层',
    },
    en: {
      config_copy: 'Copy',
      config_cut: 'Cut',
      config_paste: 'Paste',
      config_delete: 'Delete',
      addHyperlink: 'Add link',
      editHyperlink: 'Edit link',
      removeHyperlink: 'Remove link',
      config_add_mask: 'Add mask',
      config_remove_mask: 'Remove mask',
    },
  },
}
