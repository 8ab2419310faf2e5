import type { Locale } from '../../kernel/ids/ComponentDescriptor'

export const noBookExperimentLocale: Locale = {
  namespace: 'noBookExperiment',
  lang: {
    en: { open_experiment: 'Open the online experiment', title: 'Simulation experiment' },
    'zh-CN': { open_experiment: '打开在线实验', title: '仿真实验' },
    'zh-TW': { open_experiment: '打開在線實驗', title: '仿真實驗' },
    'ja-JP': { open_experiment: 'オンライン実験を', title: 'シミュレーション' },
  },
}
