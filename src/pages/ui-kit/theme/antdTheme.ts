import type { ThemeConfig } from 'antd'

/** The look of antd's controls. `colorPrimary` comes from the page's style variable, so that one place decides it. */
export function antdTheme(colorPrimary: string): ThemeConfig {
  return {
    token: {
      colorPrimary,
      colorPrimaryHover: '#1256C6',
      colorPrimaryActive: '#0E47A6',
      colorPrimaryBg: '#E8F1FF',
      colorLink: '#1764E0',
      colorLinkHover: '#1256C6',
      colorLinkActive: '#0E47A6',
      colorText: '#191D26',
      colorTextSecondary: '#4E5969',
      colorTextDescription: '#626773',
      colorTextPlaceholder: '#626773',
      colorTextDisabled: '#A9AEB8',
      colorBorder: '#C9CDD4',
      colorBorderSecondary: '#E5E6EB',
      colorBgLayout: '#F4F6F9',
      colorBgSpotlight: '#191E22',
      colorError: '#CB2A2A',
      colorWarning: '#FF7D00',
      colorSuccess: '#007F54',
      fontFamily: 'CCtype, sans-serif',
      borderRadius: 6,
      borderRadiusLG: 8,
      controlHeight: 32,
      controlHeightLG: 40,
      controlHeightSM: 28,
      controlItemBgHover: '#F2F3F5',
      controlItemBgActive: '#E8F1FF',
      motionDurationMid: '0.12s',
      boxShadowSecondary: '0 4px 16px rgba(25,29,38,.14)',
    },
    components: {
      Table: {
        headerBg: '#F4F6F9',
        headerColor: '#4E5969',
        headerSplitColor: 'transparent',
        rowHoverBg: '#F2F3F5',
        rowSelectedBg: '#E8F1FF',
        borderColor: '#F2F3F5',
      },
      Tabs: { titleFontSize: 16, itemColor: '#4E5969', horizontalItemGutter: 32 },
      Button: {
        defaultBg: '#F2F3F5',
        defaultBorderColor: 'transparent',
        defaultShadow: 'none',
        primaryShadow: 'none',
      },
      DatePicker: { activeBorderColor: colorPrimary, hoverBorderColor: colorPrimary },
      InputNumber: { activeBorderColor: colorPrimary, hoverBorderColor: colorPrimary },
    },
  }
}
