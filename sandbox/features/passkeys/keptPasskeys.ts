import type { WebAuthnCredential } from '@simplewebauthn/server';
import type { Account } from '../../accounts';
import { profileOf } from '../session';

const FEATURE = 'passkeys';

export interface Passkey {
  id: number;
  name: string | null;
  ctime: string;
  credential: WebAuthnCredential;
}

export const passkeysOf = (account: Account) =>
  (account.features.get(FEATURE) as Passkey[] | undefined) ?? [];

export function keepPasskeys(account: Account, passkeys: Passkey[]) {
  account.features.set(FEATURE, passkeys);
  profileOf(account).passkeyStatus = passkeys.length > 0 ? 1 : 0;
}
