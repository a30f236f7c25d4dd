import { choosePhoto, type PhotoLimits, photoToUpload } from '@/data/photos';
import { responseIsSuccess } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { uploadPhoto } from '../queries';
import { changeDraft } from './draft';

export const MOST_PHOTOS = 4;

/** What stands on a picture of a whole screen has to stay readable. */
const LIMITS: PhotoLimits = { width: 1920, height: 1920, bytes: 5 * 1024 * 1024 };

async function upload(photo: File, uid: string | null) {
  const redrawn = await photoToUpload(photo, LIMITS);
  if (!redrawn) return showToast(l10nTranslate('mine_personalFeedbackUploadTip2'), 'warning');
  const answer = await uploadPhoto(redrawn);
  // Somebody else's question has no place for it.
  if (currentSession().uid !== uid) return;
  const { data } = answer;
  if (!responseIsSuccess(answer) || !data) {
    return showToast(answer.msg || l10nTranslate('common_dataParseError'));
  }
  const preview = URL.createObjectURL(redrawn);
  changeDraft(({ photos }) => ({ photos: [...photos, { ...data, preview }] }));
}

/** From the camera or the album to the exchange, and into the question. */
export async function attachPhoto(): Promise<void> {
  const { uid } = currentSession();
  const photo = await choosePhoto(l10nTranslate('mine_personalFeedbackUpload'));
  if (photo) await whileLoading(upload(photo, uid));
}

export function removePhoto(preview: string) {
  URL.revokeObjectURL(preview);
  changeDraft(({ photos }) => ({ photos: photos.filter((photo) => photo.preview !== preview) }));
}
