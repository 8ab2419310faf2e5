/** Written into saved coursewares and into their local copies. */
export const sdkVersion = '0.3.167-eb.1'
