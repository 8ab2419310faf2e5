/** The tabs of the main window. */
export const mainTabRoutes = {
  preparing: '/preparing',
  instruction: '/instruction',
  pcOptimization: '/pc_optimization',
  setting: '/setting',
  file: '/file',
  loginTip: '/login_tip',
} as const
