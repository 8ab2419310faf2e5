/** What a tool acts on. */
export const ink = '#191D26'
/** What the tool does with it. */
export const green = '#00C881'

/** An open or closed outline. */
export const line = (path: string, color = ink, width = 1.2) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

/** A filled shape. Without a colour it takes the icon's own fill. */
export const solid = (path: string, color?: string, opacity = 1) =>
  `<path d="${path}"${color ? ` fill="${color}"` : ''}${opacity < 1 ? ` fill-opacity="${opacity}"` : ''}/>`

export const box = (x: number, y: number, width: number, height: number, color = ink) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="1" fill="none" stroke="${color}" stroke-width="1.2"/>`

export const card = (x: number, y: number, width: number, height: number, color: string, opacity = 1) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="2" fill="${color}" fill-opacity="${opacity}"/>`

export const disc = (x: number, y: number, radius: number, color?: string, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}"${color ? ` fill="${color}"` : ''}${opacity < 1 ? ` fill-opacity="${opacity}"` : ''}/>`

export const ring = (x: number, y: number, radius: number, color = ink, width = 1.2) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="none" stroke="${color}" stroke-width="${width}"/>`

export const letter = (text: string, x: number, y: number, size: number, color: string) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="sans-serif" text-anchor="middle" fill="${color}">${text}</text>`

/** Quarter turns clockwise about the middle of a square of `size`. */
export const turned = (drawing: string, quarters: number, size = 16) =>
  `<g transform="rotate(${quarters * 90} ${size / 2} ${size / 2})">${drawing}</g>`

/** Left and right change places. */
export const mirrored = (drawing: string, size = 16) => `<g transform="translate(${size} 0) scale(-1 1)">${drawing}</g>`
