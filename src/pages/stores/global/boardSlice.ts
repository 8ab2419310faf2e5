import type { Slice } from './globalStoreTools'
import type { BoardActions, BoardState } from './types'

export const boardSlice: Slice<BoardState & BoardActions> = (store) => {
  const setMenu = (showMenu: (isShown: boolean) => boolean) => {
    const board = store.get().getCurrentBoardConfig()
    if (!board) return
    const isShown = Boolean(board.showMenu)
    if (showMenu(isShown) !== isShown) store.get().updateBoardConfig({ ...board, showMenu: !isShown })
  }

  return {
    borderInstances: { blackboard: null, desktop: null },

    getCurrentBoardConfig() {
      const { borderInstances, currentBorderInstanceType: type } = store.get()
      return (type && borderInstances[type]) || null
    },
    updateBoardConfig(config) {
      store.set({ borderInstances: { ...store.get().borderInstances, [config.boardType]: config } })
    },
    toggleVxBoardMenu: () => setMenu((isShown) => !isShown),
    showVxBoardMenu: () => setMenu(() => true),
    hideVxBoardMenu: () => setMenu(() => false),
  }
}
