/** What is missing where nothing can be shown. */
export enum EmptyImage {
  networkError = 'networkError',
  empty = 'empty',
  loginOut = 'loginOut',
  searchEmpty = 'searchEmpty',
  classSearchEmpty = 'classSearchEmpty',
  classEmpty = 'classEmpty',
  fileEmpty = 'fileEmpty',
  deviceEmpty = 'deviceEmpty',
}
