import { errorText, log } from '../log';
import { storePhoto } from './storePhoto';

const SCALE = 3;

const nextFrame = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** A picture of a part of the screen, at three times its size, or as many pixels wide as said. */
export async function capturePoster(poster: HTMLElement, pixels?: number): Promise<Blob | null> {
  const { domToBlob } = await import('modern-screenshot');
  // On the screen it may be drawn smaller than it is.
  const { offsetWidth: width, offsetHeight: height } = poster;
  const scale = pixels ? pixels / width : SCALE;
  return domToBlob(poster, { width, height, scale, type: 'image/png' });
}

/**
 * `refused`: the user keeps the app out of the photo gallery. `left`: they have closed the sheet
 * meanwhile, so there is nobody to tell.
 */
export async function savePoster(
  poster: HTMLElement | null,
  fileName: string,
  pixels?: number,
): Promise<'saved' | 'refused' | 'failed' | 'left'> {
  if (!poster) return 'failed';
  let outcome: Awaited<ReturnType<typeof storePhoto>> = 'failed';
  try {
    await nextFrame();
    const image = await capturePoster(poster, pixels);
    if (!poster.isConnected) return 'left';
    if (image && image.size > 0) outcome = await storePhoto(image, fileName);
  } catch (error) {
    log.warning(`poster not saved: ${errorText(error)}`);
  }
  return poster.isConnected ? outcome : 'left';
}
