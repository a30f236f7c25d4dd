import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { choosePhoto } from './choosePhoto';
import { photoToUpload } from './photoToUpload';
import type { PhotoLimits } from './sanitizePhoto';
import { type UploadedPhoto, uploadPhoto } from './uploadPhoto';

export interface AttachedPhoto extends UploadedPhoto {
  /** Local URL of the photo. The exchange's own URL expires after a short time. */
  readonly preview: string;
}

interface AttachOptions {
  readonly title: string;
  readonly limits: PhotoLimits;
  /** Message for a file that isn't a picture, or can't be made small enough. */
  readonly unusableMessage: string;
}

/** Returns the error message if the upload fails. */
async function upload(
  photo: File,
  { limits, unusableMessage }: AttachOptions,
): Promise<AttachedPhoto | string | null> {
  const session = currentSession();
  const sanitized = await photoToUpload(photo, limits);
  if (!sanitized) return unusableMessage;
  const response = await uploadPhoto(sanitized);
  // The form belongs to a user who has signed out.
  if (!isCurrentSession(session)) return null;
  return responseIsSuccess(response) && response.data
    ? { ...response.data, preview: URL.createObjectURL(sanitized) }
    : failureMessageOf(response, l10nTranslate('common_dataParseError'));
}

/**
 * Lets the user take or choose a photo for a form, and uploads it. Returns null if the user
 * cancels, or after showing why the upload has failed.
 */
export async function attachPhoto(options: AttachOptions): Promise<AttachedPhoto | null> {
  const photo = await choosePhoto(options.title);
  const result = photo && (await blockPageWhile(upload(photo, options), { staysOnPage: true }));
  if (typeof result !== 'string') return result;
  showToast(result, 'warning');
  return null;
}
