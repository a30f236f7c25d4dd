import { errorText, log } from '../log';
import { shellPlatform } from '../shell';
import { dataUrlOf } from './dataUrlOf';

const ALBUM = 'Tembix';

/** Android keeps an app's pictures in an album of its own, which has to be there first. */
async function androidAlbum(): Promise<string> {
  const { Media } = await import('@capacitor-community/media');
  await Media.createAlbum({ name: ALBUM }).catch(() => {}); // refused when it exists
  return `${(await Media.getAlbumsPath()).path}/${ALBUM}`;
}

function download(image: Blob, fileName: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(image);
  link.download = fileName;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** What both phones' galleries answer when the user keeps the app out of them. */
const isRefusal = (error: unknown) => (error as { code?: unknown } | null)?.code === 'accessDenied';

/** Into the photo gallery; a browser saves it among the downloads. */
export async function storePhoto(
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
    // Without a name: Android would write over an earlier picture that had the same.
    await Media.savePhoto({
      path: await dataUrlOf(image),
      ...(platform === 'android' && { albumIdentifier: await androidAlbum() }),
    });
    return 'saved';
  } catch (error) {
    log.warning(`picture not saved: ${errorText(error)}`);
    return isRefusal(error) ? 'refused' : 'failed';
  }
}
