import { choosePhoto, type PhotoLimits, photoToUpload } from '@/data/photos';
import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

const LIMITS: PhotoLimits = { width: 1920, height: 1080, bytes: 5 * 1024 * 1024 };

export interface UploadedDocumentPhoto<UploadResponse> {
  readonly photo: File;
  readonly response: UploadResponse;
}

/**
 * Lets the user take or choose a photo of an identity document, and uploads it immediately.
 * Resolves to null if they cancel, or after showing why it failed.
 */
export async function uploadDocumentPhoto<UploadResponse>(
  upload: (photo: File) => Promise<ApiResult<UploadResponse>>,
): Promise<UploadedDocumentPhoto<UploadResponse> | null> {
  const original = await choosePhoto(l10nTranslate('mine_identityAuthentication'));
  if (!original) return null;
  const photo = await blockPageWhile(photoToUpload(original, LIMITS), { staysOnPage: true });
  if (!photo) {
    showToast(l10nTranslate('mine_photoUnusable'), 'warning');
    return null;
  }
  const result = await blockPageWhile(upload(photo), { staysOnPage: true });
  if (responseIsSuccess(result) && result.data !== null) return { photo, response: result.data };
  showToast(failureMessageOf(result, l10nTranslate('common_dataParseError')), 'warning');
  return null;
}
