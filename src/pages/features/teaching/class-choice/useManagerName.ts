import { GlobalStore } from '@pages/stores/global'

/** The school's manager in parentheses, for a sentence; empty when nobody is known. */
export const useManagerName = () =>
  GlobalStore(({ deviceBindInfo }) => {
    const name = deviceBindInfo?.superManagerInfo?.userName
    return name ? `（${name}）` : ''
  })
