import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { fetchBackgroundUrl } from '../../fetchBackgroundUrl'
import { defaultPoetryBackgroundId, getSkinIndex } from '../records/poetrySkins'

/** Names of the skins' background pictures in the maker's storage, in the order of the skins. */
const poetryBackgroundKeys = {
  production: [
    '7945a89d07a034ba7be01d02cfad38e3',
    '5320926c5a9b6241fc64b33dc835b72e',
    '4e55b88301ee1f866ee05f8f17059bba',
    'b625ef505ce5b88185a0e4303674e258',
    'f82ef5f823c626fdfaf354e99736a3e6',
    '4eaecc023ecdf99897fcc65ee142f044',
    '9768091d7a9cf2e376a55a21b27e2422',
    '7caa8e84c683947c3b95f85e62fca382',
    '26f9276413e3e616eaa385ac036e1b35',
  ],
  development: [
    'b4147d138c7f7df17eaf151e65d457f8',
    '534a817b46e465ebd000ee7ff39d82ea',
    '0d00437591f1cd4e0a4e61ffa11c4d12',
    '92b0870a7e823bc0259dbfa3af5af70d',
    '1b29730100b5af2aa6d49e2d22055af9',
    'ef043a15996b03d14a980c1efe65fc20',
    '5be350675ccec024fce1a839fa19f241',
    '72d9cac3b1ff2f824d211bfee148d6ef',
    '193b2b9c8cd11df6fc0c8d9b80de0f72',
  ],
}

/** Where the background picture of a skin can be had. Empty for an unknown skin, and when the picture can't be had. */
export async function getPoetryBackgroundUrl(backgroundId = defaultPoetryBackgroundId): Promise<string> {
  const isProduction = serviceAccessor.configService.getEnvironment() === 'production'
  const name = poetryBackgroundKeys[isProduction ? 'production' : 'development'][getSkinIndex(backgroundId)]
  return name ? fetchBackgroundUrl(name) : ''
}
