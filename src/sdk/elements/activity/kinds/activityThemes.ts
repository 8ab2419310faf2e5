/** The number under which an activity page knows a theme, by the id of the activity's setting. */
const themeIndexTable: Readonly<Record<string, number>> = {
  // Test environment
  '86e5e966dd40456a9fc70628e27297e3': 4,
  '55d15c7b8fc1438b9411f970a5cdd492': 5,
  f2b607723d6c44db912b761c8bf2f1e9: 6,
  // Production
  da771c4191f945ca80ae0d5b4305c2e3: 4,
  '0356f0e32b944a179ce77b7bc27a539c': 5,
  e45f64f2226741c78a984bd6afa95b42: 6,
  '24464c3d5afa4722a6ff8114781e9d71': 7,
  '451185C8EA9FA75A262ACDCF699FC604': 1,
  '92B37543E443DAA670C1EF00189AF0F5': 2,
  EBDC59B6045EB21555EFF593885B235A: 3,
  a1b7e6ba792f4415a2c7135d28ee041b: 4,
  bb7f21effbe447718401f94468d54fa4: 5,
  '08198f6251504e9a89d6bc038b1dd1a1': 6,
  '712c65b0f1ac410982d56177a1dec65f': 7,
  FB76B01627334557BEBF478B319EBF19: 8,
  D45E66C71B6C898ECB3D94326D22B520: 9,
  '5F122838454419F4301766E94C2175FE': 10,
  '14FE884CD01937F54D9F8388BBDF8FB0': 11,
  '4BAB4660276B2FC982EFD21929808EB1': 12,
  '3B10BF145583D8818161D31168C7D870': 13,
}

/** 0 when the theme has no number. */
export function getThemeIndex(settingId = ''): number {
  return Object.hasOwn(themeIndexTable, settingId) ? themeIndexTable[settingId] : 0
}
