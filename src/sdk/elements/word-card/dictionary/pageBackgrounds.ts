import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { fetchBackgroundUrl } from '../../fetchBackgroundUrl'

/** Names of the pictures in the maker's storage that pages about words have as their background. */
const pageBackgroundNames = {
  production: [
    '4192e6fe30dc1d4454c4e589593ba7d9',
    '04931d3af4de01e9c287086e6e0d3284',
    '71e40c652a1619cb197e8bcc075d673a',
    '0916172ec9661d9efc559ce05633bb65',
    'e6bc778be72dbb0eee47fc15874e6bbe',
    '50787eed02d0316765d8ca27f587ec60',
  ],
  development: [
    '0cc66344f2b0de9fb90d084bde53fc19',
    'c6ad610d32f12f0db7aadca5cd6dd4f0',
    'd971ba8642c34d5252a716cafdde79ce',
    '14fd19c40a8e2cd693e91c82738182e3',
    '4a92d4cd2009944184fec1fc2850b6e8',
    'da609807d4e0a2f24d3da5a8f8c4ee2d',
  ],
}

/** Of one of the six. Empty when the picture can't be had. */
export async function getPageBackgroundUrl(index: number): Promise<string> {
  const isProduction = serviceAccessor.configService.getEnvironment() === 'production'
  const name = pageBackgroundNames[isProduction ? 'production' : 'development'][index]
  return name ? fetchBackgroundUrl(name) : ''
}
