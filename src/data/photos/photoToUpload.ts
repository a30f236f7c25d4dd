import { errorText, log } from '@/platform/log';
import { type PhotoLimits, redrawPhoto } from './redrawPhoto';

/** The photo as it may leave the phone; null when it is no picture that the exchange could take. */
export const photoToUpload = (photo: Blob, limits: PhotoLimits): Promise<File | null> =>
  redrawPhoto(photo, limits).catch((error) => {
    log.warning(`photo not drawn: ${errorText(error)}`);
    return null;
  });
