import { type PhotoLimits, photoToUpload, photoUnlessUserChanged } from '@/data/photos';
import { pickPhoto } from '@/platform/images';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { uploadAvatarAction } from '../profileActions';
import type { AvatarPicture } from '../queries';

const LIMITS: PhotoLimits = { width: 1080, height: 1920, bytes: 2 * 1024 * 1024, isPngOnly: true };

/** Lets the user pick a photo, and uploads it as an avatar. `avatars` are their earlier uploads. */
export async function uploadOwnAvatar(avatars: readonly AvatarPicture[]) {
  const selectedOption = await chooseOption({
    title: l10nTranslate('mine_userUploadAvatar'),
    options: [l10nTranslate('mine_userUploadAvatarTips')],
  });
  const photo = selectedOption === undefined ? null : await photoUnlessUserChanged(pickPhoto);
  if (!photo) return;
  const resizedPhoto = await blockPageWhile(photoToUpload(photo, LIMITS));
  if (!resizedPhoto) return showToast(l10nTranslate('mine_userSelectPhotoError'), 'warning');
  await sendAndShowOutcome(uploadAvatarAction(resizedPhoto, avatars), {
    placed: l10nTranslate('mine_userUploadAvatarSuccess'),
    onRefused: (_refusal, { showMessage }) =>
      showMessage(l10nTranslate('mine_userUploadAvatarFailed'), 'warning'),
  });
}
