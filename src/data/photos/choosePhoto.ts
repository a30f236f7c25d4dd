import { pickPhoto, takePhoto } from '@/platform/images';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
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

/** Asks where a photo comes from, and gets it from there. Null when the user has none for us. */
export async function choosePhoto(title: string): Promise<File | null> {
  const source = await chooseOption({
    title,
    options: [l10nTranslate('mine_takePicture'), l10nTranslate('mine_uploadPhotos')],
  });
  if (source === undefined) return null;
  return photoOfSameUser(source === 0 ? takePhoto : pickPhoto);
}
