import { lookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchPasskeys } from '../queries';

/** What is named has to fit. */
interface Wanted {
  readonly id?: string;
  readonly credentialId?: string;
  readonly name?: string;
  readonly isGone?: boolean;
  /** What the one that shall be gone is called. */
  readonly shown?: string;
}

function titleOf({ id, name, isGone, shown }: Wanted): string {
  if (isGone) return titleWith(l10nTranslate('security_passkeyRemoval'), shown);
  return id === undefined
    ? l10nTranslate('mine_passkeyAdd')
    : titleWith(l10nTranslate('mine_passkeyRenameTitle'), name);
}

export const findPasskey = lookUp('passkey', {
  title: titleOf,
  async find({ isGone = false, shown: _, ...wanted }) {
    const passkeys = await fetchPasskeys();
    const isKnown = passkeys.some((passkey) =>
      Object.entries(wanted).every(
        ([field, value]) => passkey[field as keyof typeof wanted] === value,
      ),
    );
    return isKnown !== isGone;
  },
  openRecords: () => push('/passkeyHomeScreen'),
});
