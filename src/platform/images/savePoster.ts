import { describeError, log } from '../log';
import { saveToGallery } from './saveToGallery';

const SCALE = 3;

const nextFrame = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** Returns a PNG of an element, at three times its size, or `pixels` wide. */
export async function capturePoster(poster: HTMLElement, pixels?: number): Promise<Blob | null> {
  const { domToBlob } = await import('modern-screenshot');
  // The poster's real size. On the screen it may be scaled down.
  const { offsetWidth: width, offsetHeight: height } = poster;
  const scale = pixels ? pixels / width : SCALE;
  return domToBlob(poster, { width, height, scale, type: 'image/png' });
}

/**
 * `refused`: the user denies the app access to the photo gallery. `closed`: the user has closed the
 * poster in the meantime, so show no message.
 */
export async function savePoster(
  poster: HTMLElement | null,
  fileName: string,
  pixels?: number,
): Promise<'saved' | 'refused' | 'failed' | 'closed'> {
  if (!poster) return 'failed';
  let outcome: Awaited<ReturnType<typeof saveToGallery>> = 'failed';
  try {
    await nextFrame();
    const image = await capturePoster(poster, pixels);
    if (!poster.isConnected) return 'closed';
    if (image && image.size > 0) outcome = await saveToGallery(image, fileName);
  } catch (error) {
    log.warning(`Saving the poster failed: ${describeError(error)}`);
  }
  return poster.isConnected ? outcome : 'closed';
}
