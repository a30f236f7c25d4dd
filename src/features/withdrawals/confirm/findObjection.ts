import type { QueryClient } from '@tanstack/react-query';
import {
  isSameAddress,
  type KnownPayee,
  namedPayee,
  savedAddressesQuery,
  savedPayeeQuery,
} from '@/data/addressBook';
import type { Refusal } from '@/data/sending';
import { askLatest, failureText } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { Withdrawal } from '../Withdrawal';

const isSamePayee = (one: KnownPayee, other: KnownPayee): boolean =>
  one.kind === other.kind &&
  namedPayee(one) === namedPayee(other) &&
  one.uid === other.uid &&
  one.hasChanged === other.hasChanged;

/** Whether the address book still has this place under the entry that was chosen. */
async function isAsSaved(withdrawal: Withdrawal, client: QueryClient): Promise<boolean> {
  const { kind, coin, saved } = withdrawal;
  if (saved === null) return true;
  if (kind === 'internal') {
    const payee = await askLatest(client, savedPayeeQuery(saved.id));
    return payee !== null && isSamePayee(payee, saved);
  }
  const addresses = await askLatest(client, savedAddressesQuery(coin));
  return addresses.some(
    (one) => one.id === saved.id && one.coin === saved.coin && isSameAddress(one, saved),
  );
}

const refusal = (code: string, message: string): Refusal => ({ kind: 'refused', code, message });

/**
 * Asked before anything leaves: the entry may have been corrected or deleted on another phone. Says why it
 * can't go there; null where it can. Without a message the user has been told why another way.
 */
export const findObjection = (withdrawal: Withdrawal, client: QueryClient) =>
  isAsSaved(withdrawal, client).then(
    (isSame) => (isSame ? null : refusal('changed', l10nTranslate('assets_addressBookChanged'))),
    (error) => refusal('-1', failureText(error)),
  );
