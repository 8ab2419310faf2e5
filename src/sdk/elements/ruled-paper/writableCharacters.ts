/** What can be written on ruled paper: English, and the marks of a Chinese input method. */
export const writableCharacters = /\r\n|[A-Za-z ，。？！‘’；：,.?!'";:`…%&-]/g

/** Each full-width mark becomes the English one. */
export const halfWidthMarks: Partial<Record<string, string>> = {
  '，': ',',
  '。': '.',
  '？': '?',
  '！': '!',
  '‘': "'",
  '’': "'",
  '；': ';',
  '：': ':',
}
