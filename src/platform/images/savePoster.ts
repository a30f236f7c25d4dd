import { errorText, log } from '../log';
import { saveToGallery } from './saveToGallery';

const SCALE = 3;

const nextFrame = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** A picture of a part of the screen, at three times its size. */
export async function capturePoster(poster: HTMLElement): Promise<Blob | null> {
  const { domToBlob } = await import('modern-screenshot');
  return domToBlob(poster, { scale: SCALE, type: 'image/png' });
}

/** `left`: the user has closed the sheet meanwhile, so there is nobody to tell. */
export async function savePoster(
  poster: HTMLElement | null,
  fileName: string,
): Promise<'saved' | 'failed' | 'left'> {
  if (!poster) return 'failed';
  let saved = false;
  try {
    await nextFrame();
    const image = await capturePoster(poster);
    if (!poster.isConnected) return 'left';
    saved = image !== null && image.size > 0 && (await saveToGallery(image, fileName));
  } catch (error) {
    log.warning(`poster not saved: ${errorText(error)}`);
  }
  if (!poster.isConnected) return 'left';
  return saved ? 'saved' : 'failed';
}
