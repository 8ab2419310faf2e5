import type { Sharp } from 'sharp'
import type { XServer } from '../native/x11/XServer.ts'

const pixmapFormat = 2
const depth = 24

/** A picture that an X window can show. */
export class XPicture {
  private gc = 0

  private constructor(
    readonly width: number,
    readonly height: number,
    private readonly pixels: Buffer,
  ) {}

  static async from(image: Sharp): Promise<XPicture> {
    const { data, info } = await image.removeAlpha().raw().toBuffer({ resolveWithObject: true })
    // The server wants blue, green, red and an unused byte for each pixel.
    const pixels = Buffer.alloc(info.width * info.height * 4)
    for (let at = 0; at < info.width * info.height; at++) pixels.writeUIntBE(data.readUIntLE(at * 3, 3), at * 4, 3)
    return new XPicture(info.width, info.height, pixels)
  }

  drawOn(window: number, { client }: XServer) {
    if (!this.gc) client.CreateGC((this.gc = client.AllocID()), window, {})
    client.PutImage(pixmapFormat, window, this.gc, this.width, this.height, 0, 0, 0, depth, this.pixels)
  }
}
