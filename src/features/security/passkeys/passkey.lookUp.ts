import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchPasskeys } from '../queries';

/** Expected passkey. Only the fields that are set are compared. */
interface Wanted {
  readonly id?: string;
  readonly credentialId?: string;
  readonly name?: string;
  readonly isGone?: boolean;
  /** Name of the removed passkey, for messages. */
  readonly shown?: string;
}

function titleOf({ id, name, isGone, shown }: Wanted): string {
  if (isGone) return titleWith(l10nTranslate('security_passkeyRemoval'), shown);
  return id === undefined
    ? l10nTranslate('mine_passkeyAdd')
    : titleWith(l10nTranslate('mine_passkeyRenameTitle'), name);
}

export const passkeyLookUp = defineLookUp('passkey', {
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
