const encoder = new TextEncoder()
const decoder = new TextDecoder()

export const textToBytes = (text: string) => encoder.encode(text)
export const bytesToText = (bytes: Uint8Array) => decoder.decode(bytes)
export const recordToBytes = (record: unknown) => encoder.encode(JSON.stringify(record))
export const bytesToRecord = (bytes: Uint8Array): unknown => JSON.parse(decoder.decode(bytes))
