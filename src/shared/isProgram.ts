import { splitExtension } from './fileNames'

/** By their endings: what Windows and Linux desktops start, install or register when it is opened. */
const programs = new Set(
  `appimage appref-ms appx bat chm cmd com cpl deb desktop exe gadget hta inf jar js jse jnlp lnk msc msi msix msp mst pif
   ps1 ps1xml psc1 py pyw reg rpm run scf scr sct settingcontent-ms sh url vb vbe vbs ws wsc wsf wsh xll`.split(/\s+/),
)

/** Whether opening the file would run it. Windows leaves out spaces and dots at the end of a name. */
export function isProgram(path: string): boolean {
  const [, extension] = splitExtension(path.replace(/[\s.]+$/, ''))
  return programs.has(extension.slice(1).toLowerCase())
}
