import type { ThemeConfig } from 'antd'

/** The look of antd's controls, in the colours that `theme.css` has: "Primary" is `--px-color-Primary`. */
export function antdTheme(color: (name: string) => string): ThemeConfig {
  const primary = color('Primary')
  const primarySoft = color('PrimarySoft')
  return {
    token: {
      colorPrimary: primary,
      colorPrimaryHover: color('PrimaryHover'),
      colorPrimaryActive: color('PrimaryPressed'),
      colorPrimaryBg: primarySoft,
      colorLink: primary,
      colorLinkHover: color('PrimaryHover'),
      colorLinkActive: color('PrimaryPressed'),
      colorText: color('Text'),
      colorTextSecondary: color('Text2'),
      colorTextDescription: color('Hint'),
      colorTextPlaceholder: color('Hint'),
      colorTextDisabled: color('Off'),
      colorBorder: color('Border'),
      colorBorderSecondary: color('Line'),
      colorBgLayout: color('Desk'),
      colorBgSpotlight: color('Slate'),
      colorError: color('Danger'),
      colorWarning: color('Notice'),
      colorSuccess: color('Success'),
      fontFamily: 'CCtype, sans-serif',
      borderRadius: 6,
      borderRadiusLG: 8,
      controlHeight: 32,
      controlHeightLG: 40,
      controlHeightSM: 28,
      controlItemBgHover: color('Fill'),
      controlItemBgActive: primarySoft,
      motionDurationMid: '0.12s',
      boxShadowSecondary: '0 4px 16px rgba(25,29,38,.14)',
    },
    components: {
      Table: {
        headerBg: color('Desk'),
        headerColor: color('Text2'),
        headerSplitColor: 'transparent',
        headerSortActiveBg: color('Desk'),
        headerSortHoverBg: color('FillHover'),
        bodySortBg: 'transparent',
        rowHoverBg: color('Fill'),
        rowSelectedBg: primarySoft,
        rowSelectedHoverBg: primarySoft,
        borderColor: color('Fill'),
      },
      Tabs: { titleFontSize: 16, itemColor: color('Text2'), horizontalItemGutter: 32 },
      Button: {
        defaultBg: color('Fill'),
        defaultBorderColor: 'transparent',
        defaultShadow: 'none',
        primaryShadow: 'none',
      },
      DatePicker: { activeBorderColor: primary, hoverBorderColor: primary },
      InputNumber: { activeBorderColor: primary, hoverBorderColor: primary },
    },
  }
}
