import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchPasskeys } from './passkeysQuery';

/** Expected passkey. Only the fields that are set are compared. */
interface ExpectedPasskey {
  readonly id?: string;
  readonly credentialId?: string;
  readonly name?: string;
  readonly isGone?: boolean;
  /** Name of the removed passkey, for messages. */
  readonly shown?: string;
}

function titleOf({ id, name, isGone, shown }: ExpectedPasskey): string {
  if (isGone) return titleWith(l10nTranslate('security_passkeyRemoval'), shown);
  return id === undefined
    ? l10nTranslate('mine_passkeyAdd')
    : titleWith(l10nTranslate('mine_passkeyRenameTitle'), name);
}

export const passkeyLookUp = defineLookUp('passkey', {
  title: titleOf,
  async find({ isGone = false, shown: _, ...expected }) {
    const passkeys = await fetchPasskeys();
    const exists = passkeys.some((passkey) =>
      Object.entries(expected).every(
        ([field, value]) => passkey[field as keyof typeof expected] === value,
      ),
    );
    return exists !== isGone;
  },
  openRecords: () => push('/passkeyHomeScreen'),
});
