import type { WebAuthnCredential } from '@simplewebauthn/server';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { profileOf } from '../session';
import { accountState } from '../state';

export interface Passkey {
  id: number;
  name: string | null;
  ctime: string;
  credential: WebAuthnCredential;
}

const keptBy = accountState('passkeys', () => ({ passkeys: [] as readonly Passkey[] }));

export const passkeysOf = (exchange: Exchange, account: Account) =>
  keptBy(exchange, account).passkeys;

export function keepPasskeys(exchange: Exchange, account: Account, passkeys: readonly Passkey[]) {
  keptBy(exchange, account).passkeys = passkeys;
  profileOf(exchange, account).passkeyStatus = passkeys.length > 0 ? 1 : 0;
}
