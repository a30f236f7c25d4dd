import { describeError, log } from '../log';
import { shellPlatform } from '../shell';
import { dataUrlOf } from './dataUrlOf';

const ALBUM = 'Tembix';

/**
 * Returns the path of the app's own album, which Android requires for saving. Creates the album if
 * it doesn't exist.
 */
async function androidAlbum(): Promise<string> {
  const { Media } = await import('@capacitor-community/media');
  await Media.createAlbum({ name: ALBUM }).catch(() => {}); // fails if the album exists
  return `${(await Media.getAlbumsPath()).path}/${ALBUM}`;
}

function download(image: Blob, fileName: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(image);
  link.download = fileName;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Android and iOS report this code if the user denies access to the photo gallery. */
const isRefusal = (error: unknown) => (error as { code?: unknown } | null)?.code === 'accessDenied';

/** Saves a picture to the photo gallery; in a browser, to the downloads. */
export async function saveToGallery(
  image: Blob,
  fileName: string,
): Promise<'saved' | 'refused' | 'failed'> {
  const platform = shellPlatform();
  if (!platform) {
    download(image, fileName);
    return 'saved';
  }
  try {
    const { Media } = await import('@capacitor-community/media');
    // No file name: Android would overwrite an earlier picture with the same name.
    await Media.savePhoto({
      path: await dataUrlOf(image),
      ...(platform === 'android' && { albumIdentifier: await androidAlbum() }),
    });
    return 'saved';
  } catch (error) {
    log.warning(`Saving the picture failed: ${describeError(error)}`);
    return isRefusal(error) ? 'refused' : 'failed';
  }
}
