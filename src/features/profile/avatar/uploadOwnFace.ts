import { type PhotoLimits, photoOfSameUser, photoToUpload } from '@/data/photos';
import { responseIsSuccess } from '@/net/http';
import { pickPhoto } from '@/platform/images';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';
import { uploadFace } from '../queries';

const LIMITS: PhotoLimits = { width: 1080, height: 1920, bytes: 2 * 1024 * 1024 };

/** From the album to the exchange. `isThere` tells, after a lost answer, whether it has arrived. */
export async function uploadOwnFace(isThere: () => Promise<boolean>) {
  const agreed = await chooseOption({
    title: l10nTranslate('mine_userUploadAvatar'),
    options: [l10nTranslate('mine_userUploadAvatarTips')],
  });
  const photo = agreed === undefined ? null : await photoOfSameUser(pickPhoto);
  if (!photo) return;
  const redrawn = await whileLoading(photoToUpload(photo, LIMITS));
  if (!redrawn) return showToast(l10nTranslate('mine_userSelectPhotoError'), 'warning');
  const session = currentSession();
  const answer = await whileLoading(uploadFace(redrawn));
  const isNew = await whileLoading(isThere());
  if (!isCurrent(session)) return;
  const isDone = responseIsSuccess(answer) || isNew;
  showToast(
    l10nTranslate(isDone ? 'mine_userUploadAvatarSuccess' : 'mine_userUploadAvatarFailed'),
    isDone ? 'success' : 'warning',
  );
}
