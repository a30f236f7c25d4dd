import { describeError, log } from '@/platform/log';
import { type PhotoLimits, sanitizePhoto } from './sanitizePhoto';

/**
 * Removes the photo's metadata and makes it small enough for the exchange. Returns null if that
 * isn't possible, or if the file isn't a picture.
 */
export const photoToUpload = (photo: Blob, limits: PhotoLimits): Promise<File | null> =>
  sanitizePhoto(photo, limits).catch((error) => {
    log.warning(`Preparing the photo for the upload failed: ${describeError(error)}`);
    return null;
  });
