import { ConfigProvider, type ThemeConfig } from 'antd'
import zhCN from 'antd/locale/zh_CN'
import type { ReactNode } from 'react'
import './sdkTheme.css'

/** The colours are those of `sdkTheme.css`. */
const theme: ThemeConfig = {
  token: {
    colorPrimary: '#1764E0',
    colorPrimaryHover: '#1256C6',
    colorPrimaryActive: '#0E47A6',
    colorText: '#191D26',
    colorTextSecondary: '#4E5969',
    colorTextPlaceholder: '#626773',
    colorTextDisabled: '#A9AEB8',
    colorBgMask: 'rgba(0, 0, 0, 0.2)',
    colorBorder: '#C9CDD4',
    colorError: '#CB2A2A',
    fontFamily: 'CCtype, sans-serif',
    borderRadius: 6,
    borderRadiusLG: 12,
  },
  components: {
    Button: { defaultBg: '#F2F3F5', defaultBorderColor: 'transparent', defaultShadow: 'none', primaryShadow: 'none' },
  },
}

/** Language and look of the control kit. Every React root of the SDK stands in one, dialogs too. */
export function SdkThemeProvider({ children }: { children?: ReactNode }) {
  return (
    <ConfigProvider locale={zhCN} theme={theme} button={{ autoInsertSpace: false }}>
      {children}
    </ConfigProvider>
  )
}

// Short messages come from code outside of any view.
ConfigProvider.config({ holderRender: (children) => <SdkThemeProvider>{children}</SdkThemeProvider> })
