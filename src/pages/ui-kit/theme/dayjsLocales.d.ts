declare module 'dayjs/esm/locale/*' {
  const locale: ILocale
  export default locale
}
