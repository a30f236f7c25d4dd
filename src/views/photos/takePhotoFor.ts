import { choosePhoto, type PhotoLimits, photoToUpload } from '@/data/photos';
import { type ApiResult, reasonOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

const LIMITS: PhotoLimits = { width: 1920, height: 1080, bytes: 5 * 1024 * 1024 };

export interface SentPhoto<Answer> {
  readonly photo: File;
  readonly answer: Answer;
}

/**
 * A photo of one's papers, from the camera or the album, sent as soon as it is there. Null when the
 * user has none, or has heard why it didn't arrive.
 */
export async function takePhotoFor<Answer>(
  upload: (photo: File) => Promise<ApiResult<Answer>>,
): Promise<SentPhoto<Answer> | null> {
  const chosen = await choosePhoto(l10nTranslate('mine_identityAuthentication'));
  if (!chosen) return null;
  const photo = await whileLoading(photoToUpload(chosen, LIMITS), { isStep: true });
  if (!photo) {
    showToast(l10nTranslate('mine_photoUnusable'), 'warning');
    return null;
  }
  const result = await whileLoading(upload(photo), { isStep: true });
  if (responseIsSuccess(result) && result.data !== null) return { photo, answer: result.data };
  showToast(reasonOf(result, l10nTranslate('common_dataParseError')), 'warning');
  return null;
}
