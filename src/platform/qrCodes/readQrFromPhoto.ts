import { pixelsOf } from './pixelsOf';
import { readQrCode } from './readQrCode';

/** Longer side of the scaled photo. Enough for a small code in a photo of a whole page. */
const MAX_PIXELS = 2400;

/** Returns null if the photo contains no code. Throws if the file isn't a picture. */
export async function readQrFromPhoto(photo: Blob): Promise<string | null> {
  const picture = await createImageBitmap(photo);
  try {
    const { width, height } = picture;
    const pixels = pixelsOf(picture, { x: 0, y: 0, width, height }, MAX_PIXELS);
    return await readQrCode(pixels, { isThorough: true });
  } finally {
    picture.close();
  }
}
