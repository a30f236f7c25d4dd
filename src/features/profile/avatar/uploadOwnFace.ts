import { type PhotoLimits, photoOfSameUser, photoToUpload } from '@/data/photos';
import { pickPhoto } from '@/platform/images';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { uploadingFace } from '../changes';
import type { Face } from '../queries';

const LIMITS: PhotoLimits = { width: 1080, height: 1920, bytes: 2 * 1024 * 1024, isPng: true };

/** From the album to the exchange, beside the `faces` that are there. */
export async function uploadOwnFace(faces: readonly Face[]) {
  const agreed = await chooseOption({
    title: l10nTranslate('mine_userUploadAvatar'),
    options: [l10nTranslate('mine_userUploadAvatarTips')],
  });
  const photo = agreed === undefined ? null : await photoOfSameUser(pickPhoto);
  if (!photo) return;
  const redrawn = await whileLoading(photoToUpload(photo, LIMITS));
  if (!redrawn) return showToast(l10nTranslate('mine_userSelectPhotoError'), 'warning');
  await sendAndTell(uploadingFace(redrawn, faces), {
    placed: l10nTranslate('mine_userUploadAvatarSuccess'),
    onRefused: (_refusal, { say }) => say(l10nTranslate('mine_userUploadAvatarFailed'), 'warning'),
  });
}
