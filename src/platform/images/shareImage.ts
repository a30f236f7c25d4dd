import { describeError, log } from '../log';
import { isNativeShell } from '../shell';
import { dataUrlOf } from './dataUrlOf';

export type ShareOutcome = 'shared' | 'cancelled' | 'unavailable';

async function shareInShell(image: Blob, fileName: string): Promise<ShareOutcome> {
  const [{ Directory, Filesystem }, { Share }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor/share'),
  ]);
  const file = { path: fileName, directory: Directory.Cache };
  const { uri } = await Filesystem.writeFile({
    ...file,
    data: (await dataUrlOf(image)).replace(/^.*,/, ''), // without the prefix of the data URL
  });
  try {
    await Share.share({ files: [uri] });
  } finally {
    // The picture contains an address, a balance or the user's name, so it must not stay on the
    // phone.
    await Filesystem.deleteFile(file).catch(() => {});
  }
  return 'shared';
}

/**
 * Opens the system's share sheet with a picture. Call it from a tap, because browsers require one.
 */
export async function shareImage(image: Blob, fileName: string): Promise<ShareOutcome> {
  try {
    if (isNativeShell()) return await shareInShell(image, fileName);
    const files = [new File([image], fileName, { type: image.type })];
    if (!navigator.canShare?.({ files })) return 'unavailable';
    await navigator.share({ files });
    return 'shared';
  } catch (error) {
    const text = describeError(error);
    if (/AbortError|cancel/i.test(text)) return 'cancelled';
    log.warning(`Sharing the picture failed: ${text}`);
    return 'unavailable';
  }
}
