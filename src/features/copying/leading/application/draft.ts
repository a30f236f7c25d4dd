import { type AttachedPhoto, attachPhoto, type PhotoLimits } from '@/data/photos';
import { createUserDraft } from '@/session';
import { l10nTranslate } from '@/texts';

interface Draft {
  /** Null until the user has typed something. */
  readonly nickName: string | null;
  readonly intro: string | null;
  readonly avatar: AttachedPhoto | null;
  readonly proofs: readonly AttachedPhoto[];
}

/**
 * Draft of the application. Kept when its pages close, so that the user can change something
 * elsewhere and then continue.
 */
export const { useDraft, changeDraft } = createUserDraft<Draft>({
  nickName: null,
  intro: null,
  avatar: null,
  proofs: [],
});

export const MOST_PROOFS = 5;

const BYTES = 2 * 1024 * 1024;
const FACE: PhotoLimits = { width: 640, height: 640, bytes: BYTES };
/** Larger than an avatar, so that the text in a screenshot stays readable. */
const PROOF: PhotoLimits = { width: 1920, height: 1920, bytes: BYTES };

const attach = (title: string, limits: PhotoLimits) =>
  attachPhoto({
    title: l10nTranslate(title),
    limits,
    unusableMessage: l10nTranslate('trade_photoUnusable'),
  });

export const attachAvatar = () => attach('mine_avatar', FACE);

export async function addProof(): Promise<void> {
  const photo = await attach('trade_uploadDocsOptional', PROOF);
  if (photo) changeDraft(({ proofs }) => ({ proofs: [...proofs, photo] }));
}

export const removeProof = (preview: string) =>
  changeDraft(({ proofs }) => ({ proofs: proofs.filter((proof) => proof.preview !== preview) }));
