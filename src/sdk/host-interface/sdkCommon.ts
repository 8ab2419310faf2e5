// For code outside of the SDK. Inside it, import the file itself.
export * from './sdkUtils'
export * from './sdkComponents'
