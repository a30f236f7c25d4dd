import { openAppSettings } from '@/platform/appSettings';
import { isCameraRefused } from '@/platform/camera';
import { pickPhoto, takePhoto } from '@/platform/images';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';

/** The album or the camera may be open for long: another account that takes over gets no photo. */
export async function photoOfSameUser(get: () => Promise<File | null>): Promise<File | null> {
  const session = currentSession();
  const photo = await get();
  // Back from the camera the app may be locked: what comes next would hold the lock, not the page.
  if (photo) await untilInSight();
  return isCurrent(session) ? photo : null;
}

/** Once the camera was refused for good, the phone neither opens it nor asks: nothing would happen. */
async function takeAllowedPhoto(): Promise<File | null> {
  const photo = await takePhoto();
  if (photo || !(await isCameraRefused())) return photo;
  const isAgreed = await confirm({
    message: l10nTranslate('mine_cameraNotAllowed'),
    confirmText: l10nTranslate('common_goToSettings'),
    cancelText: l10nTranslate('common_cancel'),
  });
  if (isAgreed) await openAppSettings();
  return null;
}

/** Asks where a photo comes from, and gets it from there. Null when the user has none for us. */
export async function choosePhoto(title: string): Promise<File | null> {
  const source = await chooseOption({
    title,
    options: [l10nTranslate('mine_takePicture'), l10nTranslate('mine_uploadPhotos')],
  });
  if (source === undefined) return null;
  return photoOfSameUser(source === 0 ? takeAllowedPhoto : pickPhoto);
}
