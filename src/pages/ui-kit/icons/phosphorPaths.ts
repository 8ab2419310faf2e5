import * as icons from '@shared/iconPaths'

/** The drawings that the pages use. `npx tsx tools/addIcons.ts NAME` brings others of the set. */
export const phosphorPaths = {
  'app-window': {
    regular: icons.appWindowPath,
    fill: icons.appWindowFillPath,
  },
  'arrow-clockwise': {
    regular: icons.arrowClockwisePath,
  },
  'arrow-counter-clockwise': {
    regular: icons.arrowCounterClockwisePath,
  },
  'arrow-down': {
    bold: icons.arrowDownBoldPath,
  },
  'arrow-left': {
    regular: icons.arrowLeftPath,
  },
  'arrow-line-up': {
    regular: icons.arrowLineUpPath,
  },
  'arrow-square-out': {
    regular: icons.arrowSquareOutPath,
  },
  'arrow-u-up-left': {
    regular: icons.arrowUUpLeftPath,
  },
  'arrow-u-up-right': {
    regular: icons.arrowUUpRightPath,
  },
  'arrow-up': {
    bold: icons.arrowUpBoldPath,
  },
  'arrows-down-up': {
    regular: icons.arrowsDownUpPath,
  },
  'arrows-in': {
    regular: icons.arrowsInPath,
  },
  'arrows-out': {
    regular: icons.arrowsOutPath,
  },
  bell: {
    regular: icons.bellPath,
    fill: icons.bellFillPath,
  },
  'book-open': {
    regular: icons.bookOpenPath,
    fill: icons.bookOpenFillPath,
  },
  briefcase: {
    regular: icons.briefcasePath,
    fill: icons.briefcaseFillPath,
  },
  broadcast: {
    regular: icons.broadcastPath,
    fill: icons.broadcastFillPath,
  },
  broom: {
    regular: icons.broomPath,
  },
  camera: {
    regular: icons.cameraPath,
    fill: icons.cameraFillPath,
  },
  'caret-circle-right': {
    regular: icons.caretCircleRightPath,
  },
  'caret-down': {
    regular: icons.caretDownPath,
    bold: icons.caretDownBoldPath,
  },
  'caret-left': {
    regular: icons.caretLeftPath,
  },
  'caret-right': {
    regular: icons.caretRightPath,
  },
  'caret-up': {
    regular: icons.caretUpPath,
  },
  chalkboard: {
    regular: icons.chalkboardPath,
    fill: icons.chalkboardFillPath,
  },
  'chalkboard-simple': {
    regular: icons.chalkboardSimplePath,
    fill: icons.chalkboardSimpleFillPath,
  },
  'chalkboard-teacher': {
    regular: icons.chalkboardTeacherPath,
    fill: icons.chalkboardTeacherFillPath,
  },
  'chart-bar': {
    regular: icons.chartBarPath,
    fill: icons.chartBarFillPath,
  },
  'chat-circle-dots': {
    regular: icons.chatCircleDotsPath,
    fill: icons.chatCircleDotsFillPath,
  },
  'chats-circle': {
    regular: icons.chatsCirclePath,
    fill: icons.chatsCircleFillPath,
  },
  check: {
    regular: icons.checkPath,
    bold: icons.checkBoldPath,
  },
  'check-circle': {
    regular: icons.checkCirclePath,
    fill: icons.checkCircleFillPath,
  },
  circle: {
    regular: icons.circlePath,
  },
  'clipboard-text': {
    regular: icons.clipboardTextPath,
    fill: icons.clipboardTextFillPath,
  },
  clock: {
    regular: icons.clockPath,
    fill: icons.clockFillPath,
  },
  cloud: {
    regular: icons.cloudPath,
    fill: icons.cloudFillPath,
  },
  copy: {
    regular: icons.copyPath,
    fill: icons.copyFillPath,
  },
  'copy-simple': {
    regular: icons.copySimplePath,
  },
  'corners-out': {
    regular: icons.cornersOutPath,
  },
  cursor: {
    regular: icons.cursorPath,
    fill: icons.cursorFillPath,
  },
  desktop: {
    regular: icons.desktopPath,
    fill: icons.desktopFillPath,
  },
  'device-mobile': {
    regular: icons.deviceMobilePath,
    fill: icons.deviceMobileFillPath,
  },
  devices: {
    regular: icons.devicesPath,
    fill: icons.devicesFillPath,
  },
  'dots-six-vertical': {
    regular: icons.dotsSixVerticalPath,
  },
  'dots-three': {
    regular: icons.dotsThreePath,
  },
  'dots-three-circle': {
    regular: icons.dotsThreeCirclePath,
    fill: icons.dotsThreeCircleFillPath,
  },
  'dots-three-vertical': {
    regular: icons.dotsThreeVerticalPath,
  },
  'download-simple': {
    regular: icons.downloadSimplePath,
  },
  eraser: {
    regular: icons.eraserPath,
    fill: icons.eraserFillPath,
  },
  exam: {
    regular: icons.examPath,
    fill: icons.examFillPath,
  },
  eye: {
    regular: icons.eyePath,
  },
  'eye-slash': {
    regular: icons.eyeSlashPath,
  },
  file: {
    regular: icons.filePath,
    fill: icons.fileFillPath,
  },
  'file-plus': {
    regular: icons.filePlusPath,
  },
  'file-text': {
    regular: icons.fileTextPath,
    fill: icons.fileTextFillPath,
  },
  folder: {
    regular: icons.folderPath,
    fill: icons.folderFillPath,
  },
  'folder-open': {
    regular: icons.folderOpenPath,
    fill: icons.folderOpenFillPath,
  },
  'folder-plus': {
    regular: icons.folderPlusPath,
  },
  'folder-user': {
    regular: icons.folderUserPath,
    fill: icons.folderUserFillPath,
  },
  'frame-corners': {
    regular: icons.frameCornersPath,
  },
  'funnel-simple': {
    regular: icons.funnelSimplePath,
  },
  'gear-six': {
    regular: icons.gearSixPath,
    fill: icons.gearSixFillPath,
  },
  globe: {
    regular: icons.globePath,
    fill: icons.globeFillPath,
  },
  'graduation-cap': {
    regular: icons.graduationCapPath,
    fill: icons.graduationCapFillPath,
  },
  'hand-palm': {
    regular: icons.handPalmPath,
    fill: icons.handPalmFillPath,
  },
  'hand-pointing': {
    regular: icons.handPointingPath,
    fill: icons.handPointingFillPath,
  },
  headset: {
    regular: icons.headsetPath,
    fill: icons.headsetFillPath,
  },
  house: {
    regular: icons.housePath,
    fill: icons.houseFillPath,
  },
  'identification-card': {
    regular: icons.identificationCardPath,
    fill: icons.identificationCardFillPath,
  },
  image: {
    regular: icons.imagePath,
    fill: icons.imageFillPath,
  },
  info: {
    regular: icons.infoPath,
    fill: icons.infoFillPath,
  },
  keyboard: {
    regular: icons.keyboardPath,
    fill: icons.keyboardFillPath,
  },
  laptop: {
    regular: icons.laptopPath,
    fill: icons.laptopFillPath,
  },
  lightbulb: {
    regular: icons.lightbulbPath,
    fill: icons.lightbulbFillPath,
  },
  link: {
    regular: icons.linkPath,
  },
  list: {
    regular: icons.listPath,
  },
  'list-checks': {
    regular: icons.listChecksPath,
    fill: icons.listChecksFillPath,
  },
  'lock-simple': {
    regular: icons.lockSimplePath,
    fill: icons.lockSimpleFillPath,
  },
  'lock-simple-open': {
    regular: icons.lockSimpleOpenPath,
    fill: icons.lockSimpleOpenFillPath,
  },
  'magnifying-glass': {
    regular: icons.magnifyingGlassPath,
    fill: icons.magnifyingGlassFillPath,
  },
  'magnifying-glass-minus': {
    regular: icons.magnifyingGlassMinusPath,
  },
  'magnifying-glass-plus': {
    regular: icons.magnifyingGlassPlusPath,
  },
  medal: {
    regular: icons.medalPath,
    fill: icons.medalFillPath,
  },
  microphone: {
    regular: icons.microphonePath,
    fill: icons.microphoneFillPath,
  },
  'microphone-slash': {
    regular: icons.microphoneSlashPath,
    fill: icons.microphoneSlashFillPath,
  },
  minus: {
    regular: icons.minusPath,
    bold: icons.minusBoldPath,
  },
  'minus-circle': {
    regular: icons.minusCirclePath,
    fill: icons.minusCircleFillPath,
  },
  monitor: {
    regular: icons.monitorPath,
    fill: icons.monitorFillPath,
  },
  'monitor-play': {
    regular: icons.monitorPlayPath,
    fill: icons.monitorPlayFillPath,
  },
  'mouse-simple': {
    regular: icons.mouseSimplePath,
    fill: icons.mouseSimpleFillPath,
  },
  'note-pencil': {
    regular: icons.notePencilPath,
  },
  'paint-brush': {
    regular: icons.paintBrushPath,
    fill: icons.paintBrushFillPath,
  },
  'paper-plane-tilt': {
    regular: icons.paperPlaneTiltPath,
    fill: icons.paperPlaneTiltFillPath,
  },
  paperclip: {
    regular: icons.paperclipPath,
  },
  pause: {
    regular: icons.pausePath,
    fill: icons.pauseFillPath,
  },
  'pencil-simple': {
    regular: icons.pencilSimplePath,
    fill: icons.pencilSimpleFillPath,
  },
  'pencil-simple-line': {
    regular: icons.pencilSimpleLinePath,
  },
  phone: {
    regular: icons.phonePath,
    fill: icons.phoneFillPath,
  },
  'picture-in-picture': {
    regular: icons.pictureInPicturePath,
  },
  play: {
    regular: icons.playPath,
    fill: icons.playFillPath,
  },
  plus: {
    regular: icons.plusPath,
    bold: icons.plusBoldPath,
  },
  'plus-circle': {
    regular: icons.plusCirclePath,
    fill: icons.plusCircleFillPath,
  },
  power: {
    regular: icons.powerPath,
    fill: icons.powerFillPath,
  },
  'presentation-chart': {
    regular: icons.presentationChartPath,
    fill: icons.presentationChartFillPath,
  },
  'projector-screen': {
    regular: icons.projectorScreenPath,
    fill: icons.projectorScreenFillPath,
  },
  prohibit: {
    regular: icons.prohibitPath,
    fill: icons.prohibitFillPath,
  },
  pulse: {
    regular: icons.pulsePath,
  },
  'push-pin': {
    regular: icons.pushPinPath,
    fill: icons.pushPinFillPath,
  },
  'qr-code': {
    regular: icons.qrCodePath,
  },
  question: {
    regular: icons.questionPath,
    fill: icons.questionFillPath,
  },
  record: {
    regular: icons.recordPath,
    fill: icons.recordFillPath,
  },
  rows: {
    regular: icons.rowsPath,
    fill: icons.rowsFillPath,
  },
  scissors: {
    regular: icons.scissorsPath,
    fill: icons.scissorsFillPath,
  },
  screencast: {
    regular: icons.screencastPath,
    fill: icons.screencastFillPath,
  },
  shapes: {
    regular: icons.shapesPath,
    fill: icons.shapesFillPath,
  },
  'share-network': {
    regular: icons.shareNetworkPath,
    fill: icons.shareNetworkFillPath,
  },
  'shield-check': {
    regular: icons.shieldCheckPath,
    fill: icons.shieldCheckFillPath,
  },
  'sign-in': {
    regular: icons.signInPath,
  },
  'sign-out': {
    regular: icons.signOutPath,
  },
  'sliders-horizontal': {
    regular: icons.slidersHorizontalPath,
  },
  smiley: {
    regular: icons.smileyPath,
    fill: icons.smileyFillPath,
  },
  'sort-ascending': {
    regular: icons.sortAscendingPath,
  },
  'sort-descending': {
    regular: icons.sortDescendingPath,
  },
  'speaker-high': {
    regular: icons.speakerHighPath,
    fill: icons.speakerHighFillPath,
  },
  'speaker-slash': {
    regular: icons.speakerSlashPath,
    fill: icons.speakerSlashFillPath,
  },
  square: {
    regular: icons.squarePath,
    fill: icons.squareFillPath,
  },
  'squares-four': {
    regular: icons.squaresFourPath,
    fill: icons.squaresFourFillPath,
  },
  star: {
    regular: icons.starPath,
    fill: icons.starFillPath,
  },
  stop: {
    regular: icons.stopPath,
    fill: icons.stopFillPath,
  },
  'stop-circle': {
    regular: icons.stopCirclePath,
    fill: icons.stopCircleFillPath,
  },
  student: {
    regular: icons.studentPath,
    fill: icons.studentFillPath,
  },
  'terminal-window': {
    regular: icons.terminalWindowPath,
    fill: icons.terminalWindowFillPath,
  },
  'text-t': {
    regular: icons.textTPath,
  },
  'thumbs-up': {
    regular: icons.thumbsUpPath,
    fill: icons.thumbsUpFillPath,
  },
  timer: {
    regular: icons.timerPath,
    fill: icons.timerFillPath,
  },
  trash: {
    regular: icons.trashPath,
    fill: icons.trashFillPath,
  },
  'tray-arrow-down': {
    regular: icons.trayArrowDownPath,
    fill: icons.trayArrowDownFillPath,
  },
  trophy: {
    regular: icons.trophyPath,
    fill: icons.trophyFillPath,
  },
  'upload-simple': {
    regular: icons.uploadSimplePath,
  },
  usb: {
    regular: icons.usbPath,
    fill: icons.usbFillPath,
  },
  user: {
    regular: icons.userPath,
    fill: icons.userFillPath,
  },
  'user-circle': {
    regular: icons.userCirclePath,
    fill: icons.userCircleFillPath,
  },
  'user-plus': {
    regular: icons.userPlusPath,
    fill: icons.userPlusFillPath,
  },
  'user-switch': {
    regular: icons.userSwitchPath,
    fill: icons.userSwitchFillPath,
  },
  users: {
    regular: icons.usersPath,
    fill: icons.usersFillPath,
  },
  'users-three': {
    regular: icons.usersThreePath,
    fill: icons.usersThreeFillPath,
  },
  'video-camera': {
    regular: icons.videoCameraPath,
    fill: icons.videoCameraFillPath,
  },
  warning: {
    regular: icons.warningPath,
    fill: icons.warningFillPath,
  },
  'warning-circle': {
    regular: icons.warningCirclePath,
    fill: icons.warningCircleFillPath,
  },
  'wifi-high': {
    regular: icons.wifiHighPath,
  },
  'wifi-slash': {
    regular: icons.wifiSlashPath,
  },
  wrench: {
    regular: icons.wrenchPath,
    fill: icons.wrenchFillPath,
  },
  x: {
    regular: icons.xPath,
    bold: icons.xBoldPath,
  },
  'x-circle': {
    regular: icons.xCirclePath,
    fill: icons.xCircleFillPath,
  },
} as const
