import { createRoot } from 'react-dom/client'
import { ThemeProvider } from '..'
import { Gallery } from './Gallery'

createRoot(document.getElementById('root')!).render(
  <ThemeProvider>
    <Gallery />
  </ThemeProvider>,
)
