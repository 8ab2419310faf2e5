export { Button, type ButtonProps } from './button/Button'
export { ThemeProvider, ThemeProvider as KitProvider } from './theme/ThemeProvider'
