/** "２．Ａ" as "2.A". Each character stays at its place. */
export const halfWidth = (text: string) =>
  text.replace(/[０-９Ａ-Ｚａ-ｚ．]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
