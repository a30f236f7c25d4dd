import { choosePhoto, type PhotoLimits, photoToUpload } from '@/data/photos';
import { responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { uploadPaper } from '../queries';
import { storedPath } from './storedPath';

const LIMITS: PhotoLimits = { width: 1920, height: 1080, bytes: 5 * 1024 * 1024 };

export interface UploadedPhoto {
  readonly photo: File;
  readonly path: string;
}

/** Null when the user has none, or has heard why it didn't arrive. */
export async function uploadPhoto(): Promise<UploadedPhoto | null> {
  const chosen = await choosePhoto(l10nTranslate('mine_identityAuthentication'));
  if (!chosen) return null;
  const photo = await whileLoading(photoToUpload(chosen, LIMITS));
  if (!photo) {
    showToast(l10nTranslate('mine_photoUnusable'), 'warning');
    return null;
  }
  const answer = await whileLoading(uploadPaper(photo));
  const path = responseIsSuccess(answer) ? storedPath(answer.data ?? '') : null;
  if (path) return { photo, path };
  showToast(responseIsSuccess(answer) ? l10nTranslate('mine_retryError') : answer.msg, 'warning');
  return null;
}
