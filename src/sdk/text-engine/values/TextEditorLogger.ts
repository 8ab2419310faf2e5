/** The engine writes no log: these calls mark the places where input enters it. */
export const TextEditorLogger = {
  log(_label: string, ..._values: unknown[]) {},
  info(_label: string, ..._values: unknown[]) {},
}
