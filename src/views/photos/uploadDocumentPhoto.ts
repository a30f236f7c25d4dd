import { choosePhoto, type PhotoLimits, photoToUpload } from '@/data/photos';
import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

const LIMITS: PhotoLimits = { width: 1920, height: 1080, bytes: 5 * 1024 * 1024 };

export interface UploadedDocumentPhoto<Answer> {
  readonly photo: File;
  readonly answer: Answer;
}

/**
 * Lets the user take or choose a photo of an identity document, and uploads it immediately.
 * Resolves to null if they cancel, or after showing why it failed.
 */
export async function uploadDocumentPhoto<Answer>(
  upload: (photo: File) => Promise<ApiResult<Answer>>,
): Promise<UploadedDocumentPhoto<Answer> | null> {
  const chosen = await choosePhoto(l10nTranslate('mine_identityAuthentication'));
  if (!chosen) return null;
  const photo = await blockPageWhile(photoToUpload(chosen, LIMITS), { staysOnPage: true });
  if (!photo) {
    showToast(l10nTranslate('mine_photoUnusable'), 'warning');
    return null;
  }
  const result = await blockPageWhile(upload(photo), { staysOnPage: true });
  if (responseIsSuccess(result) && result.data !== null) return { photo, answer: result.data };
  showToast(failureMessageOf(result, l10nTranslate('common_dataParseError')), 'warning');
  return null;
}
