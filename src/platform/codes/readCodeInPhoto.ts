import { pixelsOf } from './pixelsOf';
import { readCode } from './readCode';

/** Enough for a small code in a photo of a whole page. */
const MOST_PIXELS = 2400;

/** Fails when the file is no picture. */
export async function readCodeInPhoto(photo: Blob): Promise<string | null> {
  const picture = await createImageBitmap(photo);
  try {
    const { width, height } = picture;
    return await readCode(pixelsOf(picture, { x: 0, y: 0, width, height }, MOST_PIXELS), true);
  } finally {
    picture.close();
  }
}
