import { pickPhoto, takePhoto } from '@/platform/images';
import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';

/** Asks where a photo comes from, and gets it from there. Null when the user has none for us. */
export async function choosePhoto(title: string): Promise<File | null> {
  const source = await chooseOption({
    title,
    options: [l10nTranslate('mine_takePicture'), l10nTranslate('mine_uploadPhotos')],
  });
  if (source === undefined) return null;
  return source === 0 ? takePhoto() : pickPhoto();
}
