import { type PhotoLimits, photoToUpload, photoUnlessUserChanged } from '@/data/photos';
import { pickPhoto } from '@/platform/images';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { uploadAvatarAction } from '../profileActions';
import type { AvatarPicture } from '../queries';

const LIMITS: PhotoLimits = { width: 1080, height: 1920, bytes: 2 * 1024 * 1024, isPng: true };

/**
 * Lets the user pick a photo, and uploads it as an avatar. `faces` are the avatars uploaded before.
 */
export async function uploadOwnAvatar(faces: readonly AvatarPicture[]) {
  const agreed = await chooseOption({
    title: l10nTranslate('mine_userUploadAvatar'),
    options: [l10nTranslate('mine_userUploadAvatarTips')],
  });
  const photo = agreed === undefined ? null : await photoUnlessUserChanged(pickPhoto);
  if (!photo) return;
  const redrawn = await blockPageWhile(photoToUpload(photo, LIMITS));
  if (!redrawn) return showToast(l10nTranslate('mine_userSelectPhotoError'), 'warning');
  await sendAndShowOutcome(uploadAvatarAction(redrawn, faces), {
    placed: l10nTranslate('mine_userUploadAvatarSuccess'),
    onRefused: (_refusal, { say }) => say(l10nTranslate('mine_userUploadAvatarFailed'), 'warning'),
  });
}
