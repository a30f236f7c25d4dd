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

interface Wanted {
  readonly title: string;
  readonly limits: PhotoLimits;
  /** Message for a file that isn't a picture, or can't be made small enough. */
  readonly unusable: string;
}

/** Returns the error message if the upload fails. */
async function send(
  photo: File,
  { limits, unusable }: Wanted,
): Promise<AttachedPhoto | string | null> {
  const session = currentSession();
  const redrawn = await photoToUpload(photo, limits);
  if (!redrawn) return unusable;
  const answer = await uploadPhoto(redrawn);
  // The form belongs to a user who has signed out.
  if (!isCurrentSession(session)) return null;
  return responseIsSuccess(answer) && answer.data
    ? { ...answer.data, preview: URL.createObjectURL(redrawn) }
    : failureMessageOf(answer, l10nTranslate('common_dataParseError'));
}

/**
 * Lets the user take or choose a photo for a form, and uploads it. Returns null if the user
 * cancels, or after showing why the upload has failed.
 */
export async function attachPhoto(wanted: Wanted): Promise<AttachedPhoto | null> {
  const photo = await choosePhoto(wanted.title);
  const sent = photo && (await blockPageWhile(send(photo, wanted), { staysOnPage: true }));
  if (typeof sent !== 'string') return sent;
  showToast(sent, 'warning');
  return null;
}
