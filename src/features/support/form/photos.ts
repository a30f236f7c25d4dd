import { attachPhoto, type PhotoLimits } from '@/data/photos';
import { l10nTranslate } from '@/texts';
import { changeDraft } from './draft';

export const MAX_PHOTOS = 4;

/** Large enough for the text in a screenshot to stay readable. */
const LIMITS: PhotoLimits = { width: 1920, height: 1920, bytes: 5 * 1024 * 1024 };

/** Lets the user take or choose a photo, uploads it, and attaches it to the question. */
export async function addPhoto(): Promise<void> {
  const photo = await attachPhoto({
    title: l10nTranslate('mine_personalFeedbackUpload'),
    limits: LIMITS,
    unusableMessage: l10nTranslate('mine_personalFeedbackUploadTip2'),
  });
  if (photo) changeDraft(({ photos }) => ({ photos: [...photos, photo] }));
}

export function removePhoto(preview: string) {
  URL.revokeObjectURL(preview);
  changeDraft(({ photos }) => ({ photos: photos.filter((photo) => photo.preview !== preview) }));
}
