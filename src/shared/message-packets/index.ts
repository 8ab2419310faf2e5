export {
  type CentreCmd,
  centreFrames,
  type ClientCmd,
  clientFrames,
  type FramePayload,
  ImPlatform,
  type ReceivedFrame,
  RtmqCmd,
  RtmqTopic,
} from './frame'
export {
  centreCommands,
  clientCommands,
  CommandFlag,
  type CommandOptions,
  type RoomCommand,
  type SingleCommand,
} from './commandPack'
export { PackReader, PackWriter } from './packCodec'
export { RtmqReader, RtmqWriter } from './taggedCodec'
export { bytesToRecord, bytesToText, recordToBytes, textToBytes } from './text'
