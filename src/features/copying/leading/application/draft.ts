import { type AttachedPhoto, attachPhoto, type PhotoLimits } from '@/data/photos';
import { createUserDraft } from '@/session';
import { l10nTranslate } from '@/texts';

interface Draft {
  /** The texts are null until the user has edited them or accepted the agreement. */
  readonly nickName: string | null;
  readonly intro: string | null;
  readonly avatar: AttachedPhoto | null;
  readonly screenshots: readonly AttachedPhoto[];
}

/**
 * Draft of the application. Kept when its pages close, so that the user can change something
 * elsewhere and then continue.
 */
export const { useDraft, changeDraft } = createUserDraft<Draft>({
  nickName: null,
  intro: null,
  avatar: null,
  screenshots: [],
});

export const MAX_SCREENSHOTS = 5;

const MAX_BYTES = 2 * 1024 * 1024;
const AVATAR_LIMITS: PhotoLimits = { width: 640, height: 640, bytes: MAX_BYTES };
/** Larger than an avatar, so that the text in a screenshot stays readable. */
const SCREENSHOT_LIMITS: PhotoLimits = { width: 1920, height: 1920, bytes: MAX_BYTES };

const attach = (title: string, limits: PhotoLimits) =>
  attachPhoto({
    title: l10nTranslate(title),
    limits,
    unusableMessage: l10nTranslate('trade_photoUnusable'),
  });

export const attachAvatar = () => attach('mine_avatar', AVATAR_LIMITS);

export async function addScreenshot(): Promise<void> {
  const photo = await attach('trade_uploadDocsOptional', SCREENSHOT_LIMITS);
  if (photo) changeDraft(({ screenshots }) => ({ screenshots: [...screenshots, photo] }));
}

export const removeScreenshot = (preview: string) =>
  changeDraft(({ screenshots }) => ({
    screenshots: screenshots.filter((screenshot) => screenshot.preview !== preview),
  }));
