import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchPasskeys } from '../queries';

/** What is named has to fit. */
interface Wanted {
  readonly id?: string;
  readonly credentialId?: string;
  readonly name?: string;
  readonly isGone?: boolean;
}

export const findPasskey = lookUp('passkey', {
  title: () => l10nTranslate('mine_passkeyTitle'),
  async find({ isGone = false, ...wanted }: Wanted) {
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
