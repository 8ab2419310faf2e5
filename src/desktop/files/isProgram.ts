import { extname } from 'node:path'

/** By their endings: what Windows and Linux desktops start, install or register when it is opened. */
const programs = new Set(
  `appimage appref-ms appx bat chm cmd com cpl deb desktop exe gadget hta inf jar js jse jnlp lnk msc msi msix msp mst pif
   ps1 ps1xml psc1 py pyw reg rpm run scf scr sct settingcontent-ms sh url vb vbe vbs ws wsc wsf wsh xll`.split(/\s+/),
)

/** Whether opening the file would run it. */
export const isProgram = (path: string) => programs.has(extname(path.trimEnd()).slice(1).toLowerCase())
