import { reasonOf, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { choosePhoto } from './choosePhoto';
import { photoToUpload } from './photoToUpload';
import type { PhotoLimits } from './redrawPhoto';
import { type UploadedPhoto, uploadPhoto } from './uploadPhoto';

export interface AttachedPhoto extends UploadedPhoto {
  /** Shows the photo as it is on this device: the exchange's own address opens for a short time only. */
  readonly preview: string;
}

interface Wanted {
  readonly title: string;
  readonly limits: PhotoLimits;
  /** Told of what is no picture, or can't be made small enough. */
  readonly unusable: string;
}

/** Answers the reason where it doesn't arrive. */
async function send(
  photo: File,
  { limits, unusable }: Wanted,
): Promise<AttachedPhoto | string | null> {
  const session = currentSession();
  const redrawn = await photoToUpload(photo, limits);
  if (!redrawn) return unusable;
  const answer = await uploadPhoto(redrawn);
  // Somebody else's form has no place for it.
  if (!isCurrent(session)) return null;
  return responseIsSuccess(answer) && answer.data
    ? { ...answer.data, preview: URL.createObjectURL(redrawn) }
    : reasonOf(answer, l10nTranslate('common_dataParseError'));
}

/**
 * From the camera or the album to the exchange, for a form that names it. Null when the user has none,
 * or has heard why it didn't arrive.
 */
export async function attachPhoto(wanted: Wanted): Promise<AttachedPhoto | null> {
  const photo = await choosePhoto(wanted.title);
  const sent = photo && (await whileLoading(send(photo, wanted), { isStep: true }));
  if (typeof sent !== 'string') return sent;
  showToast(sent, 'warning');
  return null;
}
