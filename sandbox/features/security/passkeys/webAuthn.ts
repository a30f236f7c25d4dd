/*
 * Registers passkeys for accounts and checks signatures made with them, using the WebAuthn
 * library. Registration and signing both take two calls: the first stores a pending flow whose
 * token is the challenge, and the second redeems that flow before it verifies the browser's
 * answer. The flow carries the uid and the site, so the second call compares against what was
 * stored, not against its own headers. A verified signature yields a second token, which
 * redeemPasskeyToken exchanges for the account.
 */
import type { WebAuthnCredential } from '@simplewebauthn/server';
import {
  generateAuthenticationOptions,
  generateRegistrationOptions,
  verifyAuthenticationResponse,
  verifyRegistrationResponse,
} from '@simplewebauthn/server';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { badParameter } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { Call, SignedInCall } from '../../../http/route';
import { profileOf } from '../../session';
import { defineAccountState } from '../../state';

export interface Passkey {
  id: number;
  name: string | null;
  ctime: string;
  credential: WebAuthnCredential;
}

const passkeyStateOf = defineAccountState('passkeys', () => ({
  passkeys: [] as readonly Passkey[],
}));

export const passkeysOf = (exchange: Exchange, account: Account) =>
  passkeyStateOf(exchange, account).passkeys;

/**
 * Replaces the whole list and keeps passkeyStatus in the profile in step with it. Assigning the
 * list elsewhere would leave that status stale.
 */
export function savePasskeys(exchange: Exchange, account: Account, passkeys: readonly Passkey[]) {
  passkeyStateOf(exchange, account).passkeys = passkeys;
  profileOf(exchange, account).passkeyStatus = passkeys.length > 0 ? 1 : 0;
}

const NO_CONTACT = { email: null, mobile: null };

/** Returns the website that a passkey is bound to: the one from which the app was loaded. */
function siteOf({ headers }: Call) {
  const { origin } = headers;
  if (typeof origin !== 'string') throw badParameter('origin');
  // The origin keeps scheme and port, while rpID is the bare host: localhost on port 3000 gives
  // the rpID "localhost".
  return { origin, rpID: new URL(origin).hostname };
}
type Site = ReturnType<typeof siteOf>;

/**
 * Returns a new challenge. It is the token of a pending flow, so a signature is valid only for that
 * flow, and only once.
 */
const createChallenge = (call: Call, { uid }: Account) =>
  call.exchange.flows.begin({
    kind: 'passkeyChallenge',
    uid,
    contact: NO_CONTACT,
    details: siteOf(call),
  });

interface Credential {
  id: string;
  response: Record<string, string>;
}

/** Reads the signed challenge from the request, and makes sure that it can't be used again. */
function redeemSignedChallenge({ exchange, body }: Call) {
  const credential = body.credential as Credential | undefined;
  const clientData = credential?.response?.clientDataJSON;
  if (!credential?.id || !clientData) throw badParameter('credential');
  // The challenge is encoded twice: as base64url text inside JSON that is itself base64url. The
  // token "abc" arrives as "YWJj". The library compares the encoded form, but flows are found by
  // the decoded one.
  const { challenge } = JSON.parse(Buffer.from(clientData, 'base64url').toString());
  const token = Buffer.from(challenge, 'base64url').toString();
  const { uid, details } = exchange.flows.findOrThrow(token, 'passkeyChallenge');
  // Ending the flow before the signature is verified means that a failed verification also uses up
  // the challenge, so the client must begin again.
  exchange.flows.end(token);
  const { origin, rpID } = details as Site;
  return {
    uid: uid ?? '',
    expected: { expectedChallenge: challenge, expectedOrigin: origin, expectedRPID: rpID },
    response: { ...credential, rawId: credential.id, type: 'public-key' } as never,
    id: credential.id,
  };
}

export async function beginRegistration(call: SignedInCall) {
  const { account } = call;
  return generateRegistrationOptions({
    rpName: 'Tembix',
    rpID: siteOf(call).rpID,
    userName: account.email || (account.mobile?.number ?? account.uid),
    userDisplayName: account.nickName,
    userID: new TextEncoder().encode(account.uid),
    challenge: createChallenge(call, account),
    excludeCredentials: passkeysOf(call.exchange, account).map(({ credential: { id } }) => ({
      id,
    })),
    authenticatorSelection: { residentKey: 'required', userVerification: 'required' },
  });
}

export async function finishRegistration(call: SignedInCall) {
  const { account, exchange } = call;
  const { uid, expected, response } = redeemSignedChallenge(call);
  // The challenge must have been created for the account that is signed in now.
  if (uid !== account.uid) throw refusals.passkeyRefused();
  const { registrationInfo } = await verifyRegistrationResponse({ ...expected, response }).catch(
    () => {
      throw refusals.passkeyRefused();
    },
  );
  // The library leaves registrationInfo undefined if it could not verify the response.
  if (!registrationInfo) throw refusals.passkeyRefused();
  const passkeys = passkeysOf(exchange, account);
  const { credential } = registrationInfo;
  // Without passkeys the first id is 1. With ids 1 and 4 the next is 5, so the gap isn't filled.
  const id = Math.max(0, ...passkeys.map((passkey) => passkey.id)) + 1;
  const ctime = new Date(exchange.now()).toISOString();
  savePasskeys(exchange, account, [...passkeys, { id, name: null, ctime, credential }]);
  return true;
}

/**
 * An unknown account and an account without passkeys get the same refusal.
 */
export const createPasskeyChallenge = async (call: Call, account: Account | null) => {
  const passkeys = account ? passkeysOf(call.exchange, account) : [];
  if (!account || passkeys.length === 0) throw refusals.passkeyRefused();
  return {
    publicKeyCredentialRequestOptions: await generateAuthenticationOptions({
      rpID: siteOf(call).rpID,
      challenge: createChallenge(call, account),
      allowCredentials: passkeys.map(({ credential: { id } }) => ({ id })),
      userVerification: 'required',
    }),
  };
};

/**
 * Needs no session: the uid comes from the redeemed challenge, and the credential must be one of
 * that account's passkeys.
 */
export async function verifyPasskeySignature(call: Call) {
  const { exchange } = call;
  const { uid, expected, response, id } = redeemSignedChallenge(call);
  const account = exchange.accounts.find(uid);
  const passkey =
    account && passkeysOf(exchange, account).find(({ credential }) => credential.id === id);
  if (!passkey) throw refusals.passkeyRefused();
  const { credential } = passkey;
  const { verified, authenticationInfo } = await verifyAuthenticationResponse({
    ...expected,
    response,
    credential,
  }).catch(() => {
    throw refusals.passkeyRefused();
  });
  if (!verified) throw refusals.passkeyRefused();
  // Changes the stored credential in place. The library compares the next signature's counter with
  // this value, and rejects one that hasn't grown unless both are zero.
  credential.counter = authenticationInfo.newCounter;
  return exchange.flows.begin({
    kind: 'passkeyVerification',
    uid,
    contact: NO_CONTACT,
    details: null,
  });
}

/** Redeems the token for a verified passkey signature. Returns the account that signed. */
export function redeemPasskeyToken({ accounts, flows }: Exchange, token: string): Account {
  const account = accounts.find(flows.findOrThrow(token, 'passkeyVerification').uid ?? '');
  flows.end(token);
  if (!account) throw refusals.passkeyRefused();
  return account;
}
