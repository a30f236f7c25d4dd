import { badParameter, dateField, integerField, textField } from '../../../http/readBody';
import { type Call, forSignedIn, post, type Route, type SignedInCall } from '../../../http/route';
import { findAccountByContact, readEmailOrPhone } from '../../auth/contact';
import type { SandboxFeature } from '../../Feature';
import { recordSignIn } from '../signIns';
import { checkStrongestFactor } from '../verification';
import {
  beginRegistration,
  createPasskeyChallenge,
  finishRegistration,
  passkeysOf,
  redeemPasskeyToken,
  savePasskeys,
  verifyPasskeySignature,
} from './webAuthn';

/** Purpose of the codes for adding or deleting a passkey. */
const CHANGE_PASSKEYS = '50';

const findAccountByBody = ({ exchange, body }: Call) =>
  findAccountByContact(exchange, readEmailOrPhone(body));

function readPasskey({ exchange, account, body }: SignedInCall) {
  const id = integerField(body, 'id');
  const passkey = passkeysOf(exchange, account).find((candidate) => candidate.id === id);
  if (!passkey) throw badParameter('id');
  return passkey;
}

function list({ exchange, account }: SignedInCall) {
  const records = passkeysOf(exchange, account).map(({ id, name, ctime, credential }) => ({
    id,
    uid: Number(account.uid),
    name,
    ctime,
    credentialId: credential.id,
  }));
  return { count: records.length, list: records };
}

function remove(call: SignedInCall) {
  const passkey = readPasskey(call);
  checkStrongestFactor(call, CHANGE_PASSKEYS);
  savePasskeys(
    call.exchange,
    call.account,
    passkeysOf(call.exchange, call.account).filter((other) => other !== passkey),
  );
  return true;
}

function rename(call: SignedInCall) {
  const name = textField(call.body, 'name');
  if (name.length > 50) throw badParameter('name');
  readPasskey(call).name = name;
  return true;
}

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/passkey/initRegister', beginRegistration),
  forSignedIn('POST', '/spot/api/passkey/submitRegister', (call) => {
    // Check the code before the challenge is used up, so that the user can correct a typo without
    // creating another passkey.
    checkStrongestFactor(call, CHANGE_PASSKEYS);
    return finishRegistration(call);
  }),
  forSignedIn('POST', '/spot/api/passkey/getLoginValidateOption', (call) =>
    createPasskeyChallenge(call, call.account),
  ),
  post('/spot/api/passkey/getValidateOption', (call) =>
    createPasskeyChallenge(call, findAccountByBody(call)),
  ),
  post('/spot/api/passkey/validate', verifyPasskeySignature),
  post('/spot/api/passkey/appLoginConfirm', ({ exchange, body, headers }) => {
    dateField(body, 'localTime');
    const account = redeemPasskeyToken(exchange, textField(body, 'token'));
    recordSignIn(exchange, account, headers);
    return exchange.accounts.signIn(account.uid);
  }),
  forSignedIn(
    'POST',
    '/customer/api/passkey/hasPassKeyFromToken',
    ({ exchange, account }) => passkeysOf(exchange, account).length > 0,
  ),
  post('/spot/api/passkey/hasPassKey', (call) => {
    const account = findAccountByBody(call);
    return account !== null && passkeysOf(call.exchange, account).length > 0;
  }),
  forSignedIn('POST', '/spot/api/passkey/list', list),
  forSignedIn('POST', '/spot/api/passkey/delete', remove),
  forSignedIn('POST', '/spot/api/passkey/updateName', rename),
];

export const passkeys: SandboxFeature = { routes };
