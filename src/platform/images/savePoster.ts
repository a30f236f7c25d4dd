import { errorText, log } from '../log';
import { storePhoto } from './storePhoto';

const SCALE = 3;

const nextFrame = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** A picture of a part of the screen, at three times its size. */
export async function capturePoster(poster: HTMLElement): Promise<Blob | null> {
  const { domToBlob } = await import('modern-screenshot');
  // On the screen it may be drawn smaller than it is.
  const { offsetWidth: width, offsetHeight: height } = poster;
  return domToBlob(poster, { width, height, scale: SCALE, type: 'image/png' });
}

/**
 * `refused`: the user keeps the app out of the photo gallery. `left`: they have closed the sheet
 * meanwhile, so there is nobody to tell.
 */
export async function savePoster(
  poster: HTMLElement | null,
  fileName: string,
): Promise<'saved' | 'refused' | 'failed' | 'left'> {
  if (!poster) return 'failed';
  let outcome: Awaited<ReturnType<typeof storePhoto>> = 'failed';
  try {
    await nextFrame();
    const image = await capturePoster(poster);
    if (!poster.isConnected) return 'left';
    if (image && image.size > 0) outcome = await storePhoto(image, fileName);
  } catch (error) {
    log.warning(`poster not saved: ${errorText(error)}`);
  }
  return poster.isConnected ? outcome : 'left';
}
