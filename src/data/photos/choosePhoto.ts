import { openAppSettings } from '@/platform/appSettings';
import { isCameraRefused } from '@/platform/camera';
import { pickPhoto, takePhoto } from '@/platform/images';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { untilAppVisible } from '@/ui-kit/Toast/untilAppVisible';

/** Returns null if another user has signed in while the album or the camera was open. */
export async function photoUnlessUserChanged(
  get: () => Promise<File | null>,
): Promise<File | null> {
  const session = currentSession();
  const photo = await get();
  // The app may be locked when the user returns from the camera. `blockPageWhile` would then take
  // the lock screen for the form, and drop the photo when the app is unlocked.
  if (photo) await untilAppVisible();
  return isCurrentSession(session) ? photo : null;
}

/**
 * Takes a photo. Offers to open the phone's settings if access to the camera was permanently
 * denied, as the phone shows nothing at all then.
 */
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

/** Lets the user take a photo or choose one from the album. Returns null if they cancel. */
export async function choosePhoto(title: string): Promise<File | null> {
  const source = await chooseOption({
    title,
    options: [l10nTranslate('mine_takePicture'), l10nTranslate('mine_uploadPhotos')],
  });
  if (source === undefined) return null;
  return photoUnlessUserChanged(source === 0 ? takeAllowedPhoto : pickPhoto);
}
