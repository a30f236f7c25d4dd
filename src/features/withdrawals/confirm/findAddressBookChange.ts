import type { QueryClient } from '@tanstack/react-query';
import {
  fullAccountName,
  isSameAddress,
  type KnownPayee,
  savedAddressesQuery,
  savedPayeeQuery,
} from '@/data/addressBook';
import type { Refusal } from '@/data/sending';
import { fetchLatest, loadErrorText } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { Withdrawal } from '../Withdrawal';

const isSamePayee = (one: KnownPayee, other: KnownPayee): boolean =>
  one.kind === other.kind &&
  fullAccountName(one) === fullAccountName(other) &&
  one.uid === other.uid &&
  one.hasChanged === other.hasChanged;

/** Returns whether the address book entry that the user selected is unchanged. */
async function isEntryUnchanged(withdrawal: Withdrawal, client: QueryClient): Promise<boolean> {
  const { kind, coin, saved } = withdrawal;
  if (saved === null) return true;
  if (kind === 'internal') {
    const payee = await fetchLatest(client, savedPayeeQuery(saved.id));
    return payee !== null && isSamePayee(payee, saved);
  }
  const addresses = await fetchLatest(client, savedAddressesQuery(coin));
  return addresses.some(
    (address) =>
      address.id === saved.id && address.coin === saved.coin && isSameAddress(address, saved),
  );
}

const refusal = (code: string, message: string): Refusal => ({ kind: 'refused', code, message });

/**
 * Checks right before sending whether the address book entry was changed or deleted, for example on
 * another phone. Returns the reason not to send, or null. The reason has no message if the app has
 * already shown one.
 */
export const findAddressBookChange = (withdrawal: Withdrawal, client: QueryClient) =>
  isEntryUnchanged(withdrawal, client).then(
    (isUnchanged) =>
      isUnchanged ? null : refusal('changed', l10nTranslate('assets_addressBookChanged')),
    (error) => refusal('-1', loadErrorText(error)),
  );
