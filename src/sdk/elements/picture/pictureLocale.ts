/*
 * Supplies the picture element's interface texts under the "picture" namespace, one table for each
 * of four languages, all with the same seven keys.
 */
import type { Locale } from '../../kernel/ids/ComponentDescriptor'

/**
 * A key added to one language belongs in the other three as well, since the tables repeat the same
 * keys. The two Chinese `loading_fail` texts end in a colon while the English and Japanese ones do
 * not, so a detail placed after the message reads differently by language.
 */
export const pictureLocale: Locale = {
  namespace: 'picture',
  lang: {
    en: {
      loading_fail_click_upperright: 'Picture failed to load, please click on the upper right corner',
      submit_feedback: 'Submit the feedback',
      loading_fail: 'Failed to load the image',
      copy_success: 'Copied',
      copy_error_message: 'Copy error message',
      crop_tip: 'Drag frame to adjust display',
      config_export_picture: 'Export Picture',
    },
    'zh-CN': {
      loading_fail_click_upperright: '图片加载失败，点击直播间右上角',
      submit_feedback: '提交反馈',
      loading_fail: '照片加载失败：',
      copy_success: '复制成功',
      copy_error_message: '复制错误信息',
      crop_tip: '拖动边框可以调整图片显示范围',
      config_export_picture: '导出图片',
    },
    'zh-TW': {
      loading_fail_click_upperright: '圖片載入失敗，點擊直播間右上角',
      submit_feedback: '提交回饋',
      loading_fail: '照片載入失敗：',
      copy_success: '複製成功',
      copy_error_message: '複製錯誤資訊',
      crop_tip: '拖動邊框可以調整圖片顯示範圍',
      config_export_picture: '匯出圖片',
    },
    'ja-JP': {
      loading_fail_click_upperright: '画像の読み込みに失敗しました。右上をクリックしてください。',
      submit_feedback: 'フィードバックを提出する。',
      loading_fail: 'イメージの読み込みに失敗しました。',
      copy_success: 'コピーしました',
      copy_error_message: 'コピーエラーメッセージ',
      crop_tip: 'フレームを画面に合わせる',
      config_export_picture: '画像をエクスポートする',
    },
  },
}
